/*
 * Draws one small chart to SVG text and checks that text for its size, colours, font and escaped
 * names, and for the absence of what serves a pointer.
 */
import { expect, it } from 'vitest';
import { svgChart } from './svgChart';

it('draws lines, bars and marks without a window, and shows names as text', () => {
  const svg = svgChart(
    {
      xAxis: { type: 'category', data: ['<script>', 'B'] },
      yAxis: { type: 'value' },
      series: [
        { type: 'bar', data: [1, { value: -2, itemStyle: { color: '#123456' } }] },
        { type: 'line', data: [1, 2], lineStyle: { color: '#654321' }, markLine: { data: [{ yAxis: 1.5 }] } },
      ],
    },
    360,
    190,
  );
  expect(svg).toMatch(/^<svg width="360" height="190"/);
  expect(svg).not.toMatch(/<style|hover|ecmeta/);
  // The first category holds angle brackets to show the escaping.
  for (const part of ['#123456', '#654321', '&lt;script&gt;', 'Arial, Helvetica']) expect(svg).toContain(part);
});
