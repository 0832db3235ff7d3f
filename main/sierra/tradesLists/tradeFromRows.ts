/*
 * Turns the rows of one closed position into a single trade. Quantities, P&L and commissions are
 * summed, prices are averaged by quantity, and the times span the whole position. Where the
 * product is known, the result is first held against its micro; if no micro fits, it is compared
 * with the contract specs and may bring a warning. Amounts that overflow refuse the whole file.
 */
import { detectMicro, exitsPnl, findContract, roundPrice } from '../../../shared/trades/contracts';
import { stopFromOrderText } from '../../../shared/trades/stopFromOrderText';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { roundCents } from '../../../shared/values/money';
import { roundKeyPrice } from '../../store/matching/tradeKey';
import { joinNotes } from '../joinNotes';
import { SierraImportError } from './sierraImportError';
import type { TradesListRow } from './tradesListRows';

/**
 * The caller proves both types with `isClosed`: no exit time is null, and the tuple has a first
 * row.
 */
type ClosedRow = TradesListRow & { exitTime: string };
export type ClosedPosition = [ClosedRow, ...ClosedRow[]];

/** The trade of one closed position, with a warning when its P&L can't be confirmed from the contract table. */
export function buildTrade(rows: ClosedPosition): { trade: ImportedTrade; warning?: string } {
  const [first] = rows;
  const last = rows.at(-1) ?? first;
  const { root, contract, isSim } = first.symbol;

  const exits = rows.map((row) => ({ quantity: row.quantity, price: row.exitPrice ?? 0, time: row.exitTime }));
  const quantity = sum(rows, (row) => row.quantity);
  const reportedPnl = roundCents(sum(rows, (row) => row.profitLoss));
  const product = root ?? contract;
  // Kept unrounded because `keyPrice` is rounded from it by a rule of its own, not from
  // `entryPrice`.
  const averageEntry = mean(rows, (row) => row.entryPrice);
  const entryPrice = roundPrice(product, averageEntry);
  const exitPrice = roundPrice(
    product,
    mean(exits, (exit) => exit.price),
  );
  const fill = { direction: first.direction, entryPrice, exitPrice, quantity };
  const micro = root === undefined ? null : detectMicro(root, fill, reportedPnl);
  const notes = rows.map((row) => row.note);

  let { entryTime, exitTime } = first;
  // Times compare as text because `readTime` gives them all the same fixed-width form, largest
  // unit first. Rows come in file order, so the earliest entry or latest exit may stand in any of
  // them.
  for (const row of rows) {
    if (row.entryTime < entryTime) entryTime = row.entryTime;
    if (row.exitTime > exitTime) exitTime = row.exitTime;
  }

  const trade: ImportedTrade = {
    platform: 'sierra-chart',
    account: first.account,
    symbol: micro ?? product,
    contract,
    isSim,
    direction: first.direction,
    entryTime,
    exitTime,
    quantity,
    entryPrice,
    keyPrice: roundKeyPrice(averageEntry),
    exitPrice,
    exits,
    grossPnl: reportedPnl,
    commission: roundCents(sum(rows, (row) => Math.abs(row.commission))),
    maxOpenProfit: last.flatToFlatMaxOpenProfit,
    maxOpenLoss: last.flatToFlatMaxOpenLoss,
    stopPrice: stopFromOrderText(notes, first.direction, entryPrice),
    note: joinNotes(notes),
  };
  // Each cell is a number, but what is worked out from them may be past all numbers, and would spoil every total.
  if (![entryPrice, exitPrice, reportedPnl, trade.commission].every(Number.isFinite)) {
    throw new SierraImportError(`Line ${first.line}: the trade's prices and amounts are too large.`);
  }
  // A micro match already explains the P&L, so only trades without one are checked. With a match,
  // `symbol` holds the micro and `reportedSymbol` keeps what the file said.
  if (micro === null) return { trade, warning: pnlWarning(rows, root, contract, reportedPnl) };
  trade.reportedSymbol = root;
  return { trade };
}

function pnlWarning(
  rows: ClosedPosition,
  root: string | undefined,
  contract: string,
  reportedPnl: number,
): string | undefined {
  const [{ line }] = rows;
  const spec = root === undefined ? undefined : findContract(root);
  if (spec === undefined) {
    return `Line ${line}: unknown product "${contract}". P&L is taken from the file; ticks can't be calculated.`;
  }
  // Uses each row's own prices, not the rounded averages, so that rounding in `buildTrade` can't
  // raise a warning.
  const computed = exitsPnl(
    rows.map((row) => ({ ...row, exitPrice: row.exitPrice ?? row.entryPrice })),
    spec,
  );
  // Each row may be a cent off: a bond's result is a rounded 32nd.
  if (Math.round(Math.abs(computed - reportedPnl) * 100) <= rows.length) return undefined;
  return `Line ${line}: Sierra Chart reports P&L ${reportedPnl.toFixed(2)} but the ${spec.root} contract specs give ${computed.toFixed(2)}. Using Sierra Chart's value.`;
}

function sum<Item>(items: readonly Item[], amountOf: (item: Item) => number): number {
  return items.reduce((total, item) => total + amountOf(item), 0);
}

/** The average price, each fill counted with its quantity. */
export function mean<Fill extends { quantity: number }>(
  fills: readonly Fill[],
  priceOf: (fill: Fill) => number,
): number {
  const quantity = sum(fills, (fill) => fill.quantity);
  // Two at 5000, one at 5003 and one at 5000 make 20003 / 4 = 5000.75. Without the check, a zero
  // quantity would give NaN.
  return quantity === 0 ? 0 : sum(fills, (fill) => priceOf(fill) * fill.quantity) / quantity;
}
