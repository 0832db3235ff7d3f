import type { ValueFunction } from '../stats/valueFunction';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { daysSpanned } from './spans';
import { tradeOfDay } from './tradeOfDay';

/** What the first trades of each day made. */
export type StopAfterRow = {
  /** The most trades taken a day. */
  limit: number;
  trades: number;
  total: number;
  /** Over all trading days. */
  perDay: number;
};

export type StopAfter = { rows: StopAfterRow[]; best: StopAfterRow | null };

// Totals are rounded, so that a smaller difference is none.
const NOISE = 1e-9;

/** One row for each limit from 1 to the most trades of any day. */
export function stopAfterRows(trades: readonly StoredTrade[], value: ValueFunction): StopAfter {
  const places = tradeOfDay(trades);
  const days = daysSpanned(trades);
  const sums: { trades: number; total: number }[] = [];
  for (const trade of trades) {
    const place = (places.get(trade.id) ?? 1) - 1;
    const sum = sums[place] ?? { trades: 0, total: 0 };
    sums[place] = { trades: sum.trades + 1, total: sum.total + value(trade) };
  }
  let taken = 0;
  let sum = 0;
  const rows = sums.map(({ trades, total: more }, place): StopAfterRow => {
    taken += trades;
    sum += more;
    const total = roundCents(sum);
    return { limit: place + 1, trades: taken, total, perDay: roundCents(total / days) };
  });
  return { rows, best: bestOf(rows) };
}

/** Of equal totals the smallest limit. */
function bestOf(rows: readonly StopAfterRow[]): StopAfterRow | null {
  return rows.reduce<StopAfterRow | null>((best, row) => (best && row.total <= best.total + NOISE ? best : row), null);
}
