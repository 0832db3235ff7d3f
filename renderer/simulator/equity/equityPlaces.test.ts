/*
 * Checks how two runs are laid along one axis, and what the tooltip then says of a place. Four
 * trades over three days are run once in full and once without the third, and both tests read the
 * resulting places per trade or per day.
 */
import { expect, it } from 'vitest';
import { simulate } from '../../../shared/edge/simulation/simulate';
import { testTrade } from '../../../shared/stats/testTrade';
import { netPnl } from '../../../shared/trades/risk';
import { equityPlaces } from './equityPlaces';
import { equityTip } from './equityTip';

// Two trades on Monday, one on Tuesday, one on Wednesday; the simulated run leaves out Tuesday.
const trades = [3, 3, 4, 5].map((day, place) =>
  testTrade({
    id: place + 1,
    symbol: '<ES>',
    grossPnl: 10 * (place + 1),
    entryTime: `2025-03-0${day}T10:0${place}:00`,
  }),
);
/**
 * No limit is set, so the results simply add up from 100.
 */
const run = (list: typeof trades) =>
  simulate(
    list,
    {
      startBalance: 100,
      sizing: { mode: 'actual' },
      maxTradesPerDay: null,
      dailyLossLimit: null,
      dailyProfitTarget: null,
    },
    netPnl,
    () => null,
  );
/**
 * The trade left out is Tuesday's only one, which made 30; the others bring the simulated balance
 * to 110, 130 and 170.
 */
const places = (step: 'trade' | 'day') =>
  equityPlaces(run(trades), run(trades.filter(({ id }) => id !== 3)), 100, step);

it('draws a straight line over a trade that was left out, and carries the balance over a day', () => {
  // Place and balance in turn.
  expect([...places('trade').simulated.curve]).toEqual([0, 100, 1, 110, 2, 130, 4, 170]);
  // Monday's two trades share place 1, and Tuesday repeats their 130 at place 2.
  expect([...places('day').simulated.curve]).toEqual([0, 100, 1, 130, 2, 130, 3, 170]);
});

// The last case also expects the angle brackets of the symbol to be escaped, since the tooltip is
// markup.
it.each([
  { step: 'day', place: 1, expected: /2 trades.*As traded: \$30\.00 → .*130.*Plan: \$30\.00 \(2\) → / },
  { step: 'day', place: 2, expected: /1 trade<.*Plan: no trades · <b>\$130\.00/ },
  { step: 'trade', place: 3, expected: /Trade 3 · &lt;ES&gt; · .*Plan: skipped/ },
] as const)('tells of place $place per $step', ({ step, place, expected }) => {
  expect(equityTip(places(step), place, 'Plan')).toMatch(expected);
});
