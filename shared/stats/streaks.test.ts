/*
 * Checks how runs are cut and how trades are ordered before they are cut.
 */
import { expect, it } from 'vitest';
import { byExitTime } from './byExitTime';
import { streaks } from './streaks';
import { testTrade, tradesOf } from './testTrade';

// Trade 3 parts the losses 1 and 2 from loss 4, and trade 6, breakeven and last, leaves no current
// run.
it('ends a run at a breakeven trade', () => {
  const { losing, winning, current } = streaks(tradesOf(-1, -1, 0, -1, 2, 0));
  expect(losing.map(({ id }) => id)).toEqual([1, 2]);
  expect(winning.map(({ id }) => id)).toEqual([5]);
  expect(current).toBeNull();
});

// Ids 2 and 4 left at 10:00, 1 and 3 at 10:05.
it('keeps trades that were left at the same time in their order', () => {
  const times = ['10:05', '10:00', '10:05', '10:00'];
  const trades = times.map((time, place) => testTrade({ id: place + 1, exitTime: `2025-03-03T${time}:00` }));
  expect(byExitTime(trades).map(({ id }) => id)).toEqual([2, 4, 1, 3]);
});
