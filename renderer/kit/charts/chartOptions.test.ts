/*
 * Checks the axis builders and the axis tooltip by calling the formatters they return, without
 * drawing a chart. `Reflect.apply` calls them once a type check has shown that they are functions.
 */
import { expect, it } from 'vitest';
import { pointAxis, valueAxis } from './chartOptions';
import { axisTooltip } from './chartTooltips';
import { TEST_COLORS as colors } from './testColors';

it('labels whole points only, and none beside the data', () => {
  const { axisLabel } = pointAxis(colors, 3, (index) => `Trade ${index + 1}`);
  const label = axisLabel?.formatter;
  if (typeof label !== 'function') throw new Error('no labels');
  // With three points, places 0 to 2 have names: -1 lies before them, 1.5 between two, and 3 is
  // already past the last.
  expect([-1, 0, 1.5, 2, 3].map((value) => Reflect.apply(label, undefined, [value]))).toEqual([
    '',
    'Trade 1',
    '',
    'Trade 3',
    '',
  ]);
});

it('merges label settings one by one', () => {
  expect(valueAxis(colors, String, { axisLabel: { showMinLabel: false } }).axisLabel).toMatchObject({
    color: '#999',
    formatter: String,
    showMinLabel: false,
  });
});

it.each([
  {
    name: 'the index on an axis of labels',
    item: { axisType: 'xAxis.category', axisValue: 'Mon', dataIndex: 4 },
    place: 'at 4',
  },
  // A line that starts late, or leaves places out, has other indices.
  {
    name: 'the value on an axis of numbers',
    item: { axisType: 'xAxis.value', axisValue: 12, dataIndex: 2 },
    place: 'at 12',
  },
])('a tooltip is asked for $name', ({ item, place }) => {
  const tooltip = axisTooltip(colors, (at) => `at ${at}`);
  const text = tooltip && !Array.isArray(tooltip) ? tooltip.formatter : undefined;
  if (typeof text !== 'function') throw new Error('no text');
  // The library hands over a list of hovered items, hence the nested brackets; an empty list gives
  // an empty text.
  expect(Reflect.apply(text, undefined, [[item]])).toBe(place);
  expect(Reflect.apply(text, undefined, [[]])).toBe('');
});
