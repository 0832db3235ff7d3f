/*
 * Checks the running total for each daily limit and the choice of the best one over three small
 * days, then ties and empty input.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { netPnl } from '../trades/risk';
import { stopAfterRows } from './stopAfterRows';

it('sums the first trades of each day, and prefers to stop early when it paid as much', () => {
  const days = [[100], [50, 30, -40], [-20, 20]];
  const trades = days.flatMap((results, day) =>
    results.map((grossPnl, place) =>
      testTrade({ id: day * 10 + place, grossPnl, entryTime: `2025-03-0${day + 3}T1${place}:00:00` }),
    ),
  );
  // Reversed because a trade's place must come from its entry, not from the input order. Limit 2
  // adds 30 and 20 to the 130 of the first trades.
  const { rows, best } = stopAfterRows(trades.reverse(), netPnl);
  expect(rows).toEqual([
    { limit: 1, trades: 3, total: 130, perDay: 43.33 },
    { limit: 2, trades: 5, total: 180, perDay: 60 },
    { limit: 3, trades: 6, total: 140, perDay: 46.67 },
  ]);
  expect(best?.limit).toBe(2);
  // With every value 0 the limits tie, and the smallest one wins.
  expect(stopAfterRows(trades, () => 0).best?.limit).toBe(1);
  expect(stopAfterRows([], netPnl)).toEqual({ rows: [], best: null });
});
