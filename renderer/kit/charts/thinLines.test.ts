/*
 * Checks the thinning of lines on plain arrays, without a chart: first the marking within one
 * line, then the places shared between lines.
 */
import { expect, it } from 'vitest';
import { keepExtremes, type Line, thinTogether } from './thinLines';

it('keeps the lowest and highest point of each stretch, and the gaps', () => {
  const values = [1, 5, 2, 3, 0, 4, Number.NaN, 7, 7, 6];
  const kept = new Uint8Array(values.length);
  // Two stretches of five. Of the equal 7s the first is kept, as only a higher value replaces it.
  keepExtremes(kept, (index) => values[index] ?? 0, 0, values.length, 2);
  // 1 5 2 3 0 | 4 - 7 7 6
  expect([...kept]).toEqual([0, 1, 0, 0, 1, 1, 1, 1, 0, 0]);
});

it('keeps the same places on all lines of a plot, and every place of a short one', () => {
  const kept: number[][] = [];
  const line = (values: number[], step = 1): Line => ({
    count: values.length,
    xOf: (index) => index * step,
    yOf: (index) => values[index] ?? 0,
    keepOnly: (places) => kept.push(values.map((_, index) => index * step).filter((place) => places.has(place))),
  });
  const flat = (peak: number) => Array.from({ length: 100 }, (_, index) => (index === peak ? 1 : 0));
  // At 2 pixels a line is long from 5 points on. The short one is never thinned, hence two
  // results, but its place 55 is kept on the others.
  thinTogether([line(flat(30)), line(flat(70)), line([5, 6], 55)], { min: 0, max: 99, pixels: 2 });
  expect(kept).toHaveLength(2);
  expect(kept[0]).toEqual(kept[1]);
  expect(kept[0]).toEqual(expect.arrayContaining([0, 30, 55, 70, 99]));
  expect(kept[0]?.length).toBeLessThan(12);
});
