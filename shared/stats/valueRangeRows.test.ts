/*
 * Checks that trades are grouped by a reading they carry and that each range gets its own sums.
 */
import { expect, it } from 'vitest';
import { testTrade } from './testTrade';
import { valueRangeRows } from './valueRangeRows';

it('sums the results by ranges of a value, whatever the case of its name', () => {
  // Odd ids spell the name in capitals, even ones in small letters, and the call below uses a
  // third spelling.
  const trade = (id: number, rsi: number, grossPnl: number) =>
    testTrade({ id, grossPnl, values: [{ name: id % 2 ? 'RSI' : 'rsi', value: rsi }] });
  const trades = [
    trade(1, 31.2, 100),
    trade(2, 40, -50),
    trade(3, 48.9, 150),
    trade(4, 70.4, 25),
    testTrade({ id: 5 }),
  ];

  const rows = valueRangeRows(trades, 'Rsi', 6);
  // (70.4 - 31.2) / 6 = 6.5, the next round width is 10; 40 stands on an edge and belongs above it.
  expect(rows.map(({ bounds, trades, total }) => [bounds, trades.map(({ id }) => id), total])).toEqual([
    [[30, 40], [1], 100],
    [[40, 50], [2, 3], 100],
    [[50, 60], [], 0],
    [[60, 70], [], 0],
    [[70, 80], [4], 25],
  ]);
  // Trades 2 and 3 made -50 and 150: one win in two, 100 / 2 = 50 on average, and 150 / 50 = 3.
  expect(rows[1]).toMatchObject({ winRate: 0.5, average: 50, profitFactor: 3 });
});
