/*
 * Checks the depth, share and length of falls in the running result. The table cases list plain
 * results in order with a starting balance of 1000, and the trades of a fall are compared by their
 * ids, which count from 1.
 */
import { expect, it } from 'vitest';
import { netPnl } from '../trades/risk';
import { drawdownDays } from './drawdownDays';
import { drawdowns } from './drawdowns';
import { maxDrawdownOf } from './equityCurve';
import { testTrade, tradesOf } from './testTrade';

// In the second case the totals are 100, 60, 100 and 90. Reaching 100 again starts a new high, so
// the current fall holds trade 4 alone, and the balance at the high is 1000 + 100.
it.each([
  {
    name: 'a loss from the start',
    results: [-50, 20],
    expected: { max: 50, maxShare: 0.05, maxIds: [1], current: 30, currentShare: 0.03, currentIds: [1, 2] },
  },
  {
    name: 'a return to exactly the high',
    results: [100, -40, 40, -10],
    expected: { max: 40, maxShare: 40 / 1100, maxIds: [2], current: 10, currentShare: 10 / 1100, currentIds: [4] },
  },
  {
    name: 'two equal falls, although their sums differ in the last bit',
    results: [0.3, -0.1, 0.9, -0.1],
    expected: {
      max: 0.1,
      maxShare: 0.1 / 1000.3,
      maxIds: [2],
      current: 0.1,
      currentShare: 0.1 / 1001.1,
      currentIds: [4],
    },
  },
  {
    name: 'no fall',
    results: [10, 0, 5],
    expected: { max: 0, maxShare: 0, maxIds: [], current: 0, currentShare: 0, currentIds: [] },
  },
])('measures $name', ({ results, expected }) => {
  const { maxTrades, currentTrades, ...falls } = drawdowns(tradesOf(...results), 1000);
  const idsOf = (trades: typeof maxTrades) => trades.map(({ id }) => id);
  expect({ ...falls, maxIds: idsOf(maxTrades), currentIds: idsOf(currentTrades) }).toEqual(expected);
});

it('has no share of an unknown balance', () => {
  expect(drawdowns(tradesOf(-50), 0)).toMatchObject({ max: 50, maxShare: null, currentShare: null });
});

// Spreading so many values into a call such as `Math.max` can exceed the engine's argument limit.
it('copes with a list too long to be handed over as arguments', () => {
  expect(maxDrawdownOf(Array.from({ length: 200_000 }, (_, place) => -place))).toBe(199_999);
});

// Keys are exit days in March. In the second case the totals 100, 90 and 95 stay below the high
// from day 1 on, so the count is 9 - 1 = 8.
it.each([
  { name: 'back at the high to the cent', days: { 1: 10.46, 2: -77.04, 3: 77.04, 10: 5 }, expected: 2 },
  { name: 'still below it', days: { 1: 100, 4: -10, 9: 5 }, expected: 8 },
  { name: 'never below it', days: { 1: 100, 4: 0, 9: 5 }, expected: 0 },
])('counts the days until the result is $name', ({ days, expected }) => {
  // Integer-like keys are listed in ascending order, so the trades come out by day.
  const trades = Object.entries(days).map(([day, grossPnl]) =>
    testTrade({ grossPnl, exitTime: `2025-03-${day.padStart(2, '0')}T10:00:00` }),
  );
  expect(drawdownDays(trades, netPnl)).toBe(expected);
});
