/*
 * Defines the columns of the comparison and turns a row into its cells. A column reads its text,
 * and for the two results also the number that colours it, straight from the row. simCells goes
 * through the shown columns in their order and, for a trade that was left out, puts the reason in
 * place of the simulated figures.
 */
import { formatCurrency, formatDateTime, formatNumber } from '../../../shared/values/format';
import type { SimTradeRow } from './simTradeRows';

export type SimColumn = {
  id: string;
  label: string;
  align: 'left' | 'right';
  text: (row: SimTradeRow) => string | undefined;
  /** The result that colours the cell. */
  result?: (row: SimTradeRow) => number | undefined;
};

/**
 * These two ids are constants because simCells looks the columns up by them.
 */
const SIMULATED = 'simulated';
const BALANCE = 'balance';

/** Hidden until the trader asks for them. */
export const SIM_OPTIONAL: readonly string[] = ['exited', 'side', 'qty', 'account'];

export function simColumns(simulatedName: string): SimColumn[] {
  return [
    { id: 'number', label: '#', align: 'right', text: ({ number }) => formatNumber(number) },
    { id: 'entered', label: 'Entered', align: 'left', text: ({ point }) => formatDateTime(point.trade.entryTime) },
    {
      id: 'exited',
      label: 'Exited',
      align: 'left',
      text: ({ point }) => point.trade.exitTime && formatDateTime(point.trade.exitTime),
    },
    { id: 'symbol', label: 'Symbol', align: 'left', text: ({ point }) => point.trade.symbol },
    {
      id: 'side',
      label: 'Side',
      align: 'left',
      text: ({ point }) => (point.trade.direction === 'long' ? 'Long' : 'Short'),
    },
    { id: 'qty', label: 'Qty', align: 'right', text: ({ point }) => formatNumber(point.trade.quantity) },
    { id: 'account', label: 'Account', align: 'left', text: ({ point }) => point.trade.accountName },
    {
      id: 'asTraded',
      label: 'As traded',
      align: 'right',
      text: ({ point }) => formatCurrency(point.result),
      result: ({ point }) => point.result,
    },
    {
      id: SIMULATED,
      label: simulatedName,
      align: 'right',
      text: ({ sim }) => sim && formatCurrency(sim.result),
      result: ({ sim }) => sim?.result,
    },
    { id: BALANCE, label: 'Balance', align: 'right', text: ({ sim }) => sim && formatCurrency(sim.balance) },
  ];
}

export type SimCell = { column: SimColumn; text: string; result?: number; span?: 2; isReason?: true };

/** A row's cells. Why a trade was left out stands where its simulated result would, and over its balance beside it. */
export function simCells(row: SimTradeRow, columns: readonly SimColumn[]): SimCell[] {
  const simulatedAt = columns.findIndex(({ id }) => id === SIMULATED);
  const balanceAt = columns.findIndex(({ id }) => id === BALANCE);
  // A hidden column has the place -1. With symbol and balance shown the reason goes to place 1,
  // over the balance; with both simulated columns hidden it stays -1, which matches no place, and
  // the row shows no reason.
  const reasonAt = row.sim ? -1 : simulatedAt >= 0 ? simulatedAt : balanceAt;
  // The test for simulatedAt is needed: with the simulated column hidden and the balance first, 0
  // equals -1 + 1, and the reason would span a column that isn't its own.
  const isWide = !row.sim && simulatedAt >= 0 && balanceAt === simulatedAt + 1;
  return columns.flatMap((column, place): SimCell[] => {
    if (place === reasonAt) return [{ column, text: row.why, isReason: true, ...(isWide && { span: 2 }) }];
    // The reason beside it covers this place already; one more cell would make the row wider than
    // the head.
    if (isWide && place === balanceAt) return [];
    // An empty text gets the dash as well as a missing one, hence no ?? here.
    return [{ column, text: column.text(row) || '—', result: column.result?.(row) }];
  });
}
