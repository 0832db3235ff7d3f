import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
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
  const trade = testTrade({ quantity, riskOverride: 200, grossPnl: -200, commission: 10, maxOpenProfit: 250 });
  expect(withPartial(trade, { share, atR }, 'net')).toEqual(expected);
});

it.each([
  { name: 'changes nothing where it was taken', share: 0.5, atR: 1, net: -50 }, // 2 x 50 + 0 - 150
  { name: 'takes the place of the contracts that left first', share: 0.5, atR: 1.5, net: 0 }, // 2 x 75 + 0 - 150
  { name: 'leaves the others as they left', share: 0.25, atR: 1.5, net: -25 }, // 75 + 50 + 0 - 150
  { name: 'does so in a product of unknown size', symbol: 'FDAX', share: 0.25, atR: 1.5, net: -25 },
])('a partial exit of who scales out $name', ({ symbol = 'ES', share, atR, net }) => {
  // Of four contracts that risk $50 each, two left at 1R and one each at breakeven and at -3R.
  const exits = [
    { quantity: 1, price: 4997, time: '2025-03-03T10:20:00' },
    { quantity: 2, price: 5001, time: '2025-03-03T10:05:00' },
    { quantity: 1, price: 5000, time: '2025-03-03T10:10:00' },
  ];
  const trade = testTrade({ symbol, quantity: 4, exits, riskOverride: 200, grossPnl: -50, maxOpenProfit: 400 });
  expect(withPartial(trade, { share, atR }, 'net').net).toBe(net);
});

it('finds the level that paid best, the highest of equal ones', () => {
  const fell = { quantity: 2, riskOverride: 100, grossPnl: -100, maxOpenProfit: 160 };
  const trades = [testTrade(fell), testTrade({ ...fell, grossPnl: 50 }), testTrade({ ...fell, riskOverride: null })];
  const table = partialRows(trades, 0.5, 'net');
  // At 1.5R: (0.75 - 0.5) + (0.75 + 0.25).
  expect(table).toMatchObject({ none: -0.5, trades: 2, best: { atR: 1.5, total: 1.25, taken: 2 } });
  expect(table.rows.at(-1)).toEqual({ atR: 4, total: -0.5, taken: 0 });
  expect(partialRows([testTrade({ ...fell, quantity: 1 })], 0.5, 'net').best?.atR).toBe(4);
});
