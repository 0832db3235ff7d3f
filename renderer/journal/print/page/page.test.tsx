/*
 * Tests the building blocks of the printed pages, by rendering them to static markup or calling
 * their helpers directly. The cases sit at the edges: markup typed as text, empty input, a score
 * of 0, unsorted days and a result of exactly 0.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { testTrade } from '../../../../shared/stats/testTrade';
import type { TagGroup } from '../../../../shared/trades/tags';
import { NotesBlock } from './NotesBlock';
import { cumulativeChart } from './reportCharts';
import { REPORT_PALETTES } from './reportPalettes';
import { dateSpan } from './reportText';
import { ScreenshotList } from './ScreenshotList';
import { StatSection } from './StatSection';
import { tagLabels } from './TagChips';

it('shows what the trader wrote as text, and leaves out what is empty', () => {
  // The brackets must come out escaped, and the line break must give a second paragraph.
  expect(renderToStaticMarkup(<NotesBlock title="Notes" text={'<b>1</b>\n2'} />)).toContain(
    '<p>&lt;b&gt;1&lt;/b&gt;</p><p>2</p>',
  );
  // Spaces and line breaks alone count as empty, so not even the heading is printed.
  expect(renderToStaticMarkup(<NotesBlock title="Notes" text={' \n '} />)).toBe('');
  const figures = renderToStaticMarkup(<StatSection title="Risk" items={[{ label: 'A', value: '1', detail: '' }]} />);
  expect(figures).not.toContain('detail');
});

it('asks for a screenshot by its encoded name', () => {
  // An unencoded # would start the URL's fragment and cut the name off after "b". The empty
  // caption brings in the fallback text.
  const shots = [{ id: 1, fileName: 'a b#1.png', caption: '', capturedAt: '' }];
  const list = renderToStaticMarkup(<ScreenshotList shots={shots} />);
  expect(list).toContain('src="kestrune-shot://shots/a%20b%231.png" alt="Screenshot"');
});

it('names chosen items in the order of their lists, with a score of 0', () => {
  const item = { groupId: 1, gaugeMax: null, lowerIsBetter: false, retired: true };
  const tags = [
    { ...item, id: 1, name: 'A+' },
    { ...item, id: 2, name: 'Calm' },
  ];
  const groups: TagGroup[] = [{ id: 1, kind: 'checklist', name: 'Setup', singleChoice: false, tags }];
  // Chosen in reverse order, with an id that is in no list: the labels must follow the group, drop
  // 9, print the 0 and show nothing for null.
  const chosen = [
    { tagId: 2, score: 0 },
    { tagId: 1, score: null },
    { tagId: 9, score: 1 },
  ];
  expect(tagLabels(groups, chosen)).toEqual(['Setup · A+', 'Setup · Calm (0)']);
});

// Days may come unsorted: the span runs from the earliest to the latest, shrinks to one date when
// they are equal, and is empty without trades.
it.each([
  { days: [], span: '' },
  { days: ['2025-03-03', '2025-03-03'], span: '3 Mar 2025' },
  { days: ['2025-03-07', '2025-03-03', '2025-03-05'], span: '3 Mar 2025 – 7 Mar 2025' },
])('tells the days $days as "$span"', ({ days, span }) => {
  expect(dateSpan(days.map((day) => testTrade({ entryTime: `${day}T10:00:00` })))).toBe(span);
});

// The last value decides the colour: 0 still counts as profit, and -0.01 is a loss although the
// line began at 5.
it.each([
  { values: [-5, 0], color: 'profit' as const },
  { values: [5, -0.01], color: 'loss' as const },
])('draws a running result that ends like $values in the colour of $color', ({ values, color }) => {
  const palette = REPORT_PALETTES.dark;
  const chart = cumulativeChart(values, palette, String);
  // Keeping the colours that occur and expecting exactly one also proves that the other is absent.
  expect([palette.profit, palette.loss].filter((paint) => chart.includes(paint))).toEqual([palette[color]]);
});

it('draws the running result of a journal of 150,000 trades', () => {
  // Spreading this many values into one call, as in Math.max(...values), can exceed the engine's
  // limit on arguments and throw.
  expect(cumulativeChart(Array(150_000).fill(1), REPORT_PALETTES.dark, String)).toContain('<path');
});
