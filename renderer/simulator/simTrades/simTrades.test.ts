/*
 * Checks which reason a left-out trade gets and which cell shows it. Both tests build their rows
 * from the same four trades, replayed once in full and once under rules that leave out three of
 * them in three ways.
 */
import { expect, it } from 'vitest';
import type { SimParams } from '../../../shared/edge/simulation/runRules';
import { simulate } from '../../../shared/edge/simulation/simulate';
import { tradesOf } from '../../../shared/stats/testTrade';
import { netPnl } from '../../../shared/trades/risk';
import { group } from '../../../shared/trades/tradeGroup';
import { simCells, simColumns } from './simColumns';
import { simTradeRows } from './simTradeRows';

const FREE: SimParams = {
  startBalance: 1000,
  sizing: { mode: 'actual' },
  maxTradesPerDay: null,
  dailyLossLimit: null,
  dailyProfitTarget: null,
};
/**
 * From 1000, the first trade alone brings the simulated balance to 1100.
 */
const trades = tradesOf(100, -50, 20, 30);
const [, second, , fourth] = trades;

/**
 * The second and fourth trades never reach the simulated run, and a reason is given for the second
 * alone, so the fourth falls back to the general text. The third meets the limit of one trade a
 * day. The id 99 belongs to no trade and must give no row.
 */
function rowsOf() {
  const run = (list: typeof trades, params = FREE) => simulate(list, params, netPnl, () => null);
  return simTradeRows({
    kicker: '',
    unit: 'trade',
    groups: [group('All', [...trades, { id: 99 }])],
    index: 0,
    asTraded: run(trades),
    simulated: run(
      trades.filter((trade) => trade !== second && trade !== fourth),
      { ...FREE, maxTradesPerDay: 1 },
    ),
    simulatedName: 'This plan',
    groupReasons: new Map(second ? [[second, 'Not in: Side']] : []),
  });
}

it('says of each trade what the rules made of it, or why they left it out', () => {
  expect(rowsOf().map(({ number, sim, why }) => [number, sim?.balance ?? why])).toEqual([
    [1, 1100],
    [2, 'Not in: Side'],
    [3, 'Trades-a-day limit'],
    [4, 'Left out by the rules'],
  ]);
});

it.each([
  { columns: ['asTraded', 'simulated', 'balance'], expected: ['-$50.00', 'Not in: Side (2)'] },
  { columns: ['balance', 'simulated'], expected: ['—', 'Not in: Side'] },
  { columns: ['symbol', 'balance'], expected: ['ES', 'Not in: Side'] },
  { columns: ['symbol', 'asTraded'], expected: ['ES', '-$50.00'] },
])('puts the reason where $columns have room', ({ columns, expected }) => {
  const all = simColumns('This plan');
  const shown = columns.flatMap((id) => all.find((column) => column.id === id) ?? []);
  // The second trade, left out by a group rule; a wide reason is written with its span, as in (2).
  const row = rowsOf()[1];
  const cells = row ? simCells(row, shown) : [];
  expect(cells.map(({ text, span }) => (span ? `${text} (${span})` : text))).toEqual(expected);
});
