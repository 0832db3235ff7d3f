/*
 * Checks which day limits and partial exits are worth offering. A limit must have paid more than
 * trading on, and the trades that it left out must surely have lost. A partial exit must beat the
 * result without one and have been taken often enough, with ties settled by the trader's own share
 * and the higher level.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { netPnl } from '../../trades/risk';
import type { StopAfterRow } from '../stopAfterRows';
import { partialShares, payingLimit, payingPartial, sureLimit } from './offers';
import { planTrades } from './tradingPlan';

it.each([
  { totals: [50, 100, 80], expected: 2 },
  // Breakeven trades after the first: stopping would have made $100 instead of $100.
  { totals: [100, 100], expected: undefined },
  { totals: [50, 100], expected: undefined },
  { totals: [], expected: undefined },
])('of totals $totals stopping after $expected paid', ({ totals, expected }) => {
  const rows = totals.map((total, place): StopAfterRow => ({ limit: place + 1, total, trades: 1, perDay: 0 }));
  // The earlier row stays on a tie. For 100 and 100 the best is limit 1, which pays no more than
  // the last row and so isn't offered.
  const best = rows.reduce<StopAfterRow | null>((best, row) => (best && best.total >= row.total ? best : row), null);
  expect(payingLimit({ rows, best })?.limit).toBe(expected);
});

it.each([
  { name: 'that surely lost', left: [-100, -90, -110], expected: 1 },
  { name: 'that lost by chance', left: [-200, 100, 20], expected: null },
  { name: 'that are too few to tell', left: [-100, -90], expected: null },
])('offers a day limit that leaves out trades $name', ({ left, expected }) => {
  // Each day has a winner at 10:00 and the listed result at 11:00, so a limit of one trade leaves
  // out exactly the listed results.
  const trades = left.flatMap((result, day) =>
    [100, result].map((grossPnl, place) =>
      testTrade({ id: 2 * day + place, grossPnl, entryTime: `2025-03-0${day + 3}T1${place}:00:00` }),
    ),
  );
  expect(sureLimit('maxTradesPerDay', { limit: 1 }, planTrades(trades, null, 'net'), netPnl, 3)).toBe(expected);
});

it('prefers the own share among partial exits that paid as much, and its highest level', () => {
  const tried = (totals: number[]) =>
    partialShares(0.3).map((share, place) => {
      // Both levels total the same for a share, so the level is decided by the tie rule alone.
      const rows = [1, 2].map((atR) => ({ atR, total: totals[place] ?? 0, taken: 1 }));
      return { share, table: { none: 2, rows, trades: 5 } };
    });
  expect(partialShares(0.3)).toEqual([0.25, 0.3, 0.5, 0.75]);
  expect(payingPartial(tried([3, 3, 3, 1]), 0.3)).toEqual({ share: 0.3, atR: 2, total: 3, none: 2 });
  // A higher total beats the own share: 0.5 wins with 4 against 3. Then 0.75 only ties and is
  // neither the own share nor the picked one, so 0.5 stays.
  expect(payingPartial(tried([3, 3, 4, 4]), 0.3)?.share).toBe(0.5);
  expect(payingPartial(tried([2, 1, 2, 0]), 0.3)).toBeNull();
});

it.each([
  { least: undefined, atR: 2 },
  { least: 2, atR: 1 },
  { least: 9, atR: undefined },
])('offers $atR where at least $least trades must have taken it', ({ least, atR }) => {
  const rows = [
    { atR: 1, total: 3, taken: 8 },
    { atR: 2, total: 4, taken: 1 },
    // Nobody came this far: it's what holding on without any partial exit made.
    { atR: 3, total: 5, taken: 0 },
  ];
  // Without a minimum, one taken trade is enough and the 4 at level 2 wins. From two on only level
  // 1 is left, and nine is more than any level has.
  expect(payingPartial([{ share: 0.5, table: { none: 2, rows, trades: 9 } }], 0.5, least)?.atR).toBe(atR);
});
