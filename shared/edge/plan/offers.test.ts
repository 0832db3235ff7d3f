import { expect, it } from 'vitest';
import type { StopAfterRow } from '../stopAfterRows';
import { partialShares, payingLimit, payingPartial } from './offers';

it.each([
  { totals: [50, 100, 80], expected: 2 },
  // Breakeven trades after the first: stopping would have made $100 instead of $100.
  { totals: [100, 100], expected: undefined },
  { totals: [50, 100], expected: undefined },
  { totals: [], expected: undefined },
])('of totals $totals stopping after $expected paid', ({ totals, expected }) => {
  const rows = totals.map((total, place): StopAfterRow => ({ limit: place + 1, total, trades: 1, perDay: 0 }));
  const best = rows.reduce<StopAfterRow | null>((best, row) => (best && best.total >= row.total ? best : row), null);
  expect(payingLimit({ rows, best })?.limit).toBe(expected);
});

it('prefers the own share among partial exits that paid as much', () => {
  const tried = (totals: number[]) =>
    partialShares(0.3).map((share, place) => {
      const best = { atR: 1, total: totals[place] ?? 0, taken: 1 };
      return { share, table: { none: 2, rows: [best], best, trades: 5 } };
    });
  expect(partialShares(0.3)).toEqual([0.25, 0.3, 0.5, 0.75]);
  expect(payingPartial(tried([3, 3, 3, 1]), 0.3)).toEqual({ share: 0.3, atR: 1, total: 3, none: 2 });
  expect(payingPartial(tried([3, 3, 4, 4]), 0.3)?.share).toBe(0.5);
  expect(payingPartial(tried([2, 1, 2, 0]), 0.3)).toBeNull();
});
