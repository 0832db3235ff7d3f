/*
 * Checks the text handling behind two filter editors: changing one part of an "HH:MM" time, and
 * turning the typed bounds of a value into a range, its label and its complaint.
 */
import { expect, it } from 'vitest';
import { withHalf, withMinute, withShownHour } from './clockTime';
import { boundProblem, rangeLabel, readBounds, withRange } from './valueRanges';

// An hour picked on the 12-hour clock keeps the old half of the day. Picking 12 gives 12 % 12 = 0,
// plus 12 in the afternoon: 13:20 becomes 12:20, but 11:20 becomes 00:20.
it.each([
  { name: 'an afternoon hour', time: withShownHour('23:59', 5, '12h'), expected: '17:59' },
  { name: 'a morning hour', time: withShownHour('00:00', 9, '12h'), expected: '09:00' },
  { name: 'noon', time: withShownHour('13:20', 12, '12h'), expected: '12:20' },
  { name: 'midnight', time: withShownHour('11:20', 12, '12h'), expected: '00:20' },
  { name: 'an hour of the long clock', time: withShownHour('09:30', 21, '24h'), expected: '21:30' },
  { name: 'a minute', time: withMinute('09:30', '05'), expected: '09:05' },
  { name: 'noon made midnight', time: withHalf('12:30', false), expected: '00:30' },
])('picks $name: $expected', ({ time, expected }) => expect(time).toBe(expected));

it.each([
  { from: '30', to: ' 70 ', label: 'RSI 30–70' },
  { from: '70', to: '30', label: 'RSI 70–30' },
  { from: '1,5', to: '2.5', label: 'RSI ≤ 2.5' },
  { from: '0', to: 'x', label: 'RSI ≥ 0' },
  { from: ' ', to: '1,5', label: undefined },
])('reads the fields "$from" and "$to" as $label', ({ from, to, label }) => {
  // The new range replaces "rsi" despite the case and goes to the end. With no readable bound, the
  // range is removed.
  const ranges = withRange([{ name: 'rsi', min: 1 }, { name: 'ATR' }], 'RSI', readBounds(from, to));
  expect(ranges.map(rangeLabel)).toEqual(label === undefined ? ['ATR'] : ['ATR', label]);
});

// A comma may only group thousands, and an empty field is no mistake.
it.each([
  ['20,5', "The filter can't read “20,5”. Write numbers as in 6,000.25."],
  ['-', "The filter can't read “-”. Enter a number, or leave empty."],
  ['1,500', null],
  ['', null],
])('says of the bound in %j: %s', (text, problem) => expect(boundProblem(text)).toBe(problem));
