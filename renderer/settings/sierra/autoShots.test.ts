/*
 * Checks how typed delays are read and how chosen monitors are matched with the connected
 * displays.
 */
import { expect, it } from 'vitest';
import { isChosen, missingMonitors, withMonitor } from './monitors';
import { readDelay } from './readDelay';

// Tenths are rounded with halves going up: 2.25 becomes 22.5, then 23, then 2.3. The limit is
// checked before rounding, so 600.01 is refused although it would round to 600.
it.each([
  ['2.25', 2.3],
  ['0.05', 0.1],
  ['600', 600],
  ['600.01', undefined],
  ['-1', undefined],
  [' ', undefined],
  ['soon', undefined],
])('reads "%s" as a delay of %s', (text, seconds) => expect(readDelay(text)).toBe(seconds));

it('knows a chosen monitor again a pixel beside its place, and keeps one that is not connected', () => {
  const left = { x: 0, y: 0, width: 1920, height: 1080 };
  const gone = { x: -2560, y: 0, width: 2560, height: 1440 };
  const display = { number: 1, label: 'A', primary: true, rect: { ...left, x: 1, width: 1921 } };
  expect(isChosen([left, gone], display.rect)).toBe(true);
  expect(missingMonitors([left, gone], [display])).toEqual([gone]);
  expect(withMonitor([left, gone], display.rect, false)).toEqual([gone]);
});
