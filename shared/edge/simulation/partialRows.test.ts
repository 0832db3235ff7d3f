/*
 * Checks partial exits against results worked out by hand, from a single trade up to the table of
 * levels. Each trade gets a `riskOverride` that sets what 1R is in dollars, and the splitting in
 * `partialExit` is reached both through `withPartial` and through `partialRows`. The early-exit
 * cases go the other way: they measure what the trader's own scaling out gave up, then add it back
 * to the gross P&L.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { earlyExits, withoutEarlyExits } from './earlyExits';
import { withPartial } from './partialExit';
import { partialRows } from './partialRows';

it.each([
  // Half at +100, half at -100, less the commission.
  { name: 'one of two contracts', quantity: 2, share: 0.5, expected: { net: -10, r: -0.05, taken: true } },
  { name: 'one of three', quantity: 3, share: 0.5, expected: { net: -76.67, r: -0.38335, taken: true } }, // 200/3 - 400/3 - 10
  { name: 'three of four', quantity: 4, share: 0.75, expected: { net: 90, r: 0.45, taken: true } },
  { name: 'never the last one', quantity: 1, share: 0.75, expected: { net: -210, r: -1.05, taken: false } },
  { name: 'not before its level', quantity: 2, share: 0.5, atR: 1.5, expected: { net: -210, r: -1.05, taken: false } },
])('takes off $name', ({ quantity, share, atR = 1, expected }) => {
  // An open profit of 250 against a risk of 200 puts the highest level reached at 1.25R, so 1R is
  // taken and 1.5R isn't. Shares round down to whole contracts: half of three is one.
  const trade = testTrade({ quantity, riskOverride: 200, grossPnl: -200, commission: 10, maxOpenProfit: 250 });
  expect(withPartial(trade, { share, atR }, 'net')).toEqual(expected);
});

it.each([
  { name: 'changes nothing where it was taken', share: 0.5, atR: 1, net: -50 }, // 2 x 50 + 0 - 150
  { name: 'takes the place of the contracts that left first', share: 0.5, atR: 1.5, net: 0 }, // 2 x 75 + 0 - 150
  { name: 'leaves the others as they left', share: 0.25, atR: 1.5, net: -25 }, // 75 + 50 + 0 - 150
  { name: 'is waited for until the last exit', share: 0.5, atR: 2.5, net: -450 }, // 0 - 3 x 150
  { name: 'does so in a product of unknown size', symbol: 'FDAX', share: 0.25, atR: 1.5, net: -25 },
])('a partial exit of who scales out $name', ({ symbol = 'ES', share, atR, net }) => {
  // Of four contracts that risk $50 each, two left at 1R and one each at breakeven and at -3R.
  const exits = [
    { quantity: 1, price: 4997, time: '2025-03-03T10:20:00' },
    { quantity: 2, price: 5001, time: '2025-03-03T10:05:00' },
    { quantity: 1, price: 5000, time: '2025-03-03T10:10:00' },
  ];
  // The exits are listed out of time order and must be sorted, or the -3R contract wouldn't count
  // as the last one. An open profit of 400 is 2R, so at 2.5R both early contracts wait and end at
  // -150 each.
  const trade = testTrade({ symbol, quantity: 4, exits, riskOverride: 200, grossPnl: -50, maxOpenProfit: 400 });
  expect(withPartial(trade, { share, atR }, 'net').net).toBe(net);
});

it.each([
  // The best open profit was that of one contract: $300, where 2R of both would be $400.
  { name: 'is taken where an exit lies beyond it', exits: [5002, 5006], expected: { r: 2.5, taken: true } }, // (2 + 3) / 2
  { name: 'leaves whole what was left after a cut loss', exits: [4999, 5006], expected: { r: 1.25, taken: false } }, // (-0.5 + 3) / 2
  { name: 'is waited for where no exit lies beyond it', exits: [5002, 5003], expected: { r: 1.5, taken: false } },
  { name: 'leaves a cut loss as it was', exits: [4999, 4998], expected: { r: -0.75, taken: false } },
  {
    name: 'is waited for by nothing where the exits are not those of the position',
    exits: [5002, 5003, 4990],
    expected: { r: 1.25, taken: false },
  },
])('a partial exit at 2R $name', ({ exits: prices, expected }) => {
  const exits = prices.map((price, place) => ({ quantity: 1, price, time: `2025-03-03T10:0${place}:00` }));
  // Each contract makes $100, which is 1R, in 2 points.
  const grossPnl = prices.slice(0, 2).reduce((sum, price) => sum + (price - 5000) * 50, 0);
  // The quantity stays 2 even with three prices. Exits that don't add up to it give way to a
  // single one at 250 / 2 = 125 a contract, so waiting for the last exit changes nothing.
  const trade = testTrade({ quantity: 2, exits, grossPnl, riskOverride: 200, maxOpenProfit: 300 });
  expect(withPartial(trade, { share: 0.5, atR: 2 }, 'net')).toMatchObject(expected);
});

// The average exit equals the entry, so the result can't tell what a point is worth; the trade
// isn't split and keeps its own result.
it('changes nothing where a scaled-out trade in a product of unknown size came out even', () => {
  // At 1R and at the stop.
  const exits = [5002, 4998].map((price, place) => ({ quantity: 1, price, time: `2025-03-03T10:0${place}:00` }));
  const trade = testTrade({ symbol: 'FDAX', quantity: 2, exits, riskOverride: 200, maxOpenProfit: 200 });
  expect(withPartial(trade, { share: 0.5, atR: 1 }, 'net').net).toBe(0);
});

// A fill belongs to the last order when it has the same price or came less than a second before:
// 08:59.95 and 09:00.05 are 0.1 s apart.
it.each([
  { name: 'a gain before the rest', fills: '5002 05:00, 5004 05:00, 5006 09:00', early: { share: 2 / 3, missed: 3 } }, // 2R + 1R
  { name: 'the gain of a falling trade', fills: '5002 05:00, 4998 09:00', early: { share: 0.5, missed: -2 } },
  { name: 'no cut loss', fills: '4999 05:00, 5006 09:00', early: null },
  { name: 'no order that was filled at two prices', fills: '5002 08:59.95, 5003 09:00.05', early: null },
  { name: 'no order that was filled little by little', fills: '5002 09:00, 5002 09:07', early: null },
])('counts as taken off early $name', ({ fills, early }) => {
  const exits = fills.split(', ').map((fill) => {
    const [price, time] = fill.split(' ');
    return { quantity: 1, price: Number(price), time: `2025-03-03T10:${time}` };
  });
  // Each contract makes $100, which is 1R, in 2 points.
  const grossPnl = exits.reduce((sum, { price }) => sum + (price - 5000) * 50, 0);
  const trade = testTrade({ quantity: exits.length, exits, grossPnl, riskOverride: 100 });
  // The second trade has no early exit, so it mustn't pull the median share down.
  expect(earlyExits([trade, testTrade({ riskOverride: 100 })])).toEqual(early);
  expect(withoutEarlyExits(trade).grossPnl).toBe(grossPnl + 100 * (early?.missed ?? 0));
});

it('adds up what a partial exit would have made at every level', () => {
  const fell = { quantity: 2, riskOverride: 100, grossPnl: -100, maxOpenProfit: 160 };
  const trades = [testTrade(fell), testTrade({ ...fell, grossPnl: 50 }), testTrade({ ...fell, riskOverride: null })];
  const table = partialRows(trades, 0.5, 'net');
  expect(table).toMatchObject({ none: -0.5, trades: 2 });
  // Row 4 is 0.5 + 4 x 0.25 = 1.5R, still under the 1.6R that both trades reached.
  expect(table.rows[4]).toEqual({ atR: 1.5, total: 1.25, taken: 2 }); // (0.75 - 0.5) + (0.75 + 0.25)
  // No trade got to 4R, so the total falls back to that of `none`.
  expect(table.rows.at(-1)).toEqual({ atR: 4, total: -0.5, taken: 0 });
});
