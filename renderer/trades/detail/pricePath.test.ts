/*
 * Checks where prices land on the percent bars, including the clamped places and the zones that
 * come out as null.
 */
import { expect, it } from 'vitest';
import { heatPath, pricePath } from './pricePath';

// The short mirrors the long, so both must give the same percents: one bar runs from 98 up to 104,
// the other from 102 down to 96.
it.each([
  { direction: 'long' as const, entry: 100, exit: 103, stop: 98, target: 104 },
  { direction: 'short' as const, entry: 100, exit: 97, stop: 102, target: 96 },
])('puts the stop at the left and the target at the right of a $direction trade', (prices) => {
  const { entry, exit, risk, reward, isWin } = pricePath(prices);
  expect([entry, exit].map(Math.round)).toEqual([33, 83]); // 2 and 5 of 6 points
  expect([risk?.from, reward?.to, isWin]).toEqual([0, 100, true]);
});

it('leaves out the zone of a stop moved beyond the entry, and keeps a loss left of it', () => {
  // The bar spans 98 to 101, so the stop stands at 100 and the entry near 67: a zone from right to
  // left becomes null.
  const path = pricePath({ direction: 'long', entry: 100, exit: 98, stop: 101, target: null });
  expect([path.risk, path.reward, path.isWin]).toEqual([null, null, false]);
  expect(path.move).toEqual({ from: 0, to: path.entry });
});

// In the first case heat 200 and room 300 span 500, so zero is 40 and the exit (200 + 150) / 500 =
// 70.
it.each([
  { name: 'half of the best kept', mae: -200, mfe: 300, result: 150, expected: { zero: 40, exit: 70, kept: 0.5 } },
  { name: 'a profit given back', mae: -200, mfe: 300, result: -100, expected: { zero: 40, exit: 20, kept: null } },
  {
    name: 'a fill worse than the worst price',
    mae: -100,
    mfe: 0,
    result: -120,
    expected: { zero: 100, exit: 0, kept: null },
  },
  { name: 'no move', mae: 0, mfe: 0, result: 0, expected: null },
])('measures heat and room: $name', ({ mae, mfe, result, expected }) => {
  expect(heatPath(mae, mfe, result)).toEqual(expected);
});
