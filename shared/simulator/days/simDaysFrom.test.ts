/*
 * Covers the way from stored trades to simulated days: sorting, resizing to a wanted risk, and
 * leaving out what can't be sized. Most cases go through tradedDays first, because simDaysFrom
 * works on its columns. The last ones enter by simDaysFromPoints, where a trade is scaled by risk
 * alone.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { simDaysFrom } from './simDaysFrom';
import { simDaysFromPoints } from './simDaysFromPoints';
import { tradedDays } from './tradedDays';

/**
 * Fields come last in the spread, so a case can replace the risk of 100, with null as well.
 */
const trade = (fields: Parameters<typeof testTrade>[0]) => testTrade({ riskOverride: 100, ...fields });

it('sorts trades into days at the size traded', () => {
  const days = tradedDays([
    trade({ id: 3, entryTime: '2025-03-04T09:00:00', grossPnl: 30 }),
    trade({ id: 2, entryTime: '2025-03-03T10:00:00', grossPnl: 20, commission: 1.5 }),
    trade({ id: 1, entryTime: '2025-03-03T10:00:00', grossPnl: 10, riskOverride: 0 }),
  ]);
  // Trades 1 and 2 share an entry time and come out by id; 20 less 1.50 commission leaves 18.5.
  expect([...days.net]).toEqual([10, 18.5, 30]);
  // Ends count on across the days: two trades in the first, the third trade closes the second.
  expect([...days.ends]).toEqual([2, 3]);
  expect([...days.risks]).toEqual([Number.NaN, 100, 100]);
});

// An ES contract is held as ten micros: 100 x 10 / 40 = 25 micros, or 2.5 contracts. For ZN 100 /
// 30 rounds down to 3. At a risk of 105, 0.95 becomes one contract and is counted as less than
// one.
it.each([
  { name: 'micros of 40 each ten', symbol: 'ES', risk: 40, unit: 'micro' as const, contracts: 2.5, lessThan: 0 },
  { name: 'no micros where none exist', symbol: 'ZN', risk: 30, unit: 'micro' as const, contracts: 3, lessThan: 0 },
  { name: 'one that risks as much', symbol: 'ES', risk: 100, unit: 'full' as const, contracts: 1, lessThan: 0 },
  { name: 'one that risks more', symbol: 'ES', risk: 105, unit: 'full' as const, contracts: 1, lessThan: 1 },
])('risks 100 in whole contracts: $name', ({ symbol, risk, unit, contracts, lessThan }) => {
  const traded = tradedDays([trade({ symbol, riskOverride: risk, grossPnl: risk, maxOpenLoss: -risk / 2 })]);
  const { days, lessThanOne } = simDaysFrom(traded, { mode: 'fixed', risk: 100, unit });
  expect([days.contracts[0], days.net[0], days.mae[0]]).toEqual([contracts, contracts * risk, (-contracts * risk) / 2]);
  expect(lessThanOne).toBe(lessThan);
});

it('rounds half a contract up', () => {
  const traded = tradedDays([trade({ symbol: 'MES', quantity: 3, riskOverride: 100 })]);
  const { days } = simDaysFrom(traded, { mode: 'fixed', risk: 250, unit: 'micro' });
  expect(days.contracts[0]).toBe(0.8); // 250 x 3 / 100 = 7.5 micros
});

it('leaves out what has no risk to size by, and a day without any other trade', () => {
  const traded = tradedDays([
    trade({ id: 1, riskOverride: null, grossPnl: 500 }),
    trade({ id: 2, entryTime: '2025-03-04T10:00:00', riskOverride: 200, grossPnl: 300 }),
  ]);
  const { days, skipped } = simDaysFrom(traded, { mode: 'scaled', risk: 50 });
  // 50 / 200 is a quarter of the size, and a quarter of 300 is 75.
  expect([...days.net]).toEqual([75]);
  // The first day lost its only trade, so packDays drops it.
  expect([days.ends.length, skipped]).toEqual([1, 1]);
});

// R is rounded: sized by its result, such a trade would come out as anything from nothing to double.
it.each([
  { risk: 1000, grossPnl: 0, maxOpenLoss: -900 },
  { risk: 200, grossPnl: 5, maxOpenLoss: -150 },
])('keeps the open loss of a trade near break-even that risked $risk', ({ risk, grossPnl, maxOpenLoss }) => {
  const near = trade({ riskOverride: risk, grossPnl, commission: 4.5, maxOpenLoss });
  const points = [{ trade: near, day: '2025-03-03', result: 0 }];
  // The factor comes from the risks, 1 here and a half below; the result of 0 has no say in it.
  expect(simDaysFromPoints(points, risk).mae[0]).toBe(maxOpenLoss);
  expect(simDaysFromPoints(points, risk / 2).mae[0]).toBe(maxOpenLoss / 2);
});
