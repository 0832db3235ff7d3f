/*
 * Merges the rows of one closed position into a single trade and checks the reported P&L against
 * the contract table. Quantities, P&L and commissions are summed, prices are averaged by quantity,
 * and account, direction and symbol come from the first row. The reported P&L is kept even when
 * the check disagrees; the result then carries a warning.
 */
import { detectMicro, findContract, grossPnl, parseSymbol, roundPrice } from '../../shared/contracts';
import { roundCents } from '../../shared/money';
import type { ImportedTrade } from '../../shared/trade';
import { joinNotes } from './joinNotes';
import { stopFromOrderText } from './stopFromOrderText';
import type { TradesListRow } from './tradesListRows';

/**
 * The caller filters out rows without an exit time and skips a position that has one, so exit
 * times can be sorted here without a null check.
 */
export type ClosedRow = TradesListRow & { exitTime: string };

/** The trade of one closed position, with a warning when its P&L can't be confirmed from the contract table. */
export function buildTrade(rows: readonly [ClosedRow, ...ClosedRow[]]): { trade: ImportedTrade; warning?: string } {
  const [first] = rows;
  // The flat-to-flat extremes are taken from this row alone, so the order of the rows matters.
  const last = rows.at(-1) ?? first;
  const { root, contract, isSim } = parseSymbol(first.symbol);

  const exits = rows.map((row) => ({ quantity: row.quantity, price: row.exitPrice ?? 0, time: row.exitTime }));
  const quantity = sum(rows.map((row) => row.quantity));
  // Rounding after the sum removes the binary residue of adding decimals.
  const reportedPnl = roundCents(sum(rows.map((row) => row.profitLoss)));
  // An unrecognised product still gets a symbol: its contract name.
  const product = root ?? contract;
  // Weighted by quantity: 1 at 5000 and 3 at 5001 average 5000.75 before rounding.
  const entryPrice = roundPrice(product, mean(rows.map((row) => ({ price: row.entryPrice, quantity: row.quantity }))));
  const exitPrice = roundPrice(product, mean(exits));
  const fill = { direction: first.direction, entryPrice, exitPrice, quantity };
  const micro = root === undefined ? null : detectMicro(root, fill, reportedPnl);
  const notes = rows.map((row) => row.note);

  // Times are compared as text for the earliest entry and latest exit, which needs one sortable
  // format. Commissions count as costs whatever their sign: -4.20 and 4.20 both add 4.20.
  const trade: ImportedTrade = {
    platform: 'sierra-chart',
    account: first.account,
    symbol: micro ?? product,
    contract,
    isSim,
    direction: first.direction,
    entryTime: rows.map((row) => row.entryTime).sort()[0] ?? first.entryTime,
    exitTime:
      rows
        .map((row) => row.exitTime)
        .sort()
        .at(-1) ?? first.exitTime,
    quantity,
    entryPrice,
    exitPrice,
    exits,
    grossPnl: reportedPnl,
    commission: roundCents(sum(rows.map((row) => Math.abs(row.commission)))),
    maxOpenProfit: last.flatToFlatMaxOpenProfit,
    maxOpenLoss: last.flatToFlatMaxOpenLoss,
    stopPrice: stopFromOrderText(notes, first.direction, entryPrice),
    note: joinNotes(notes),
    ...(micro === null ? {} : { reportedSymbol: root }),
  };
  // With a micro found, the check is skipped, because it would reckon with the specs of the
  // reported root.
  return micro === null ? { trade, warning: pnlWarning(rows, root, contract, reportedPnl) } : { trade };
}

function pnlWarning(
  rows: readonly [ClosedRow, ...ClosedRow[]],
  root: string | undefined,
  contract: string,
  reportedPnl: number,
): string | undefined {
  // Both warnings point to the position's first row.
  const [{ line }] = rows;
  const spec = root === undefined ? undefined : findContract(root);
  if (spec === undefined) {
    return `Line ${line}: unknown product "${contract}". P&L is taken from the file; ticks can't be calculated.`;
  }
  // Each row is reckoned at its own prices, so rounding of the averages can't cause a mismatch.
  const computed = roundCents(
    sum(rows.map((row) => grossPnl({ ...row, exitPrice: row.exitPrice ?? row.entryPrice }, spec))),
  );
  // Rounded again: 100.01 - 100 is a little more than a cent in binary.
  if (roundCents(Math.abs(computed - reportedPnl)) <= 0.01) return undefined;
  return `Line ${line}: Sierra Chart reports P&L ${reportedPnl.toFixed(2)} but the ${spec.root} contract specs give ${computed.toFixed(2)}. Using Sierra Chart's value.`;
}

function sum(values: readonly number[]): number {
  return values.reduce((total, value) => total + value, 0);
}

/**
 * A total quantity of zero gives 0 instead of NaN.
 */
function mean(fills: readonly { price: number; quantity: number }[]): number {
  const quantity = sum(fills.map((fill) => fill.quantity));
  return quantity === 0 ? 0 : sum(fills.map((fill) => fill.price * fill.quantity)) / quantity;
}
