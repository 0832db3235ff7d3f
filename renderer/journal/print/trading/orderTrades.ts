import { byEntry } from '../../../../shared/trades/entryOrder';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { ReportOrder } from '../reportPrefs';

/** The trades in the order of their pages; `inTableOrder` sorts them as the Trades table does. */
export function orderTrades(
  trades: readonly StoredTrade[],
  order: ReportOrder,
  inTableOrder: (trades: readonly StoredTrade[]) => readonly StoredTrade[],
): readonly StoredTrade[] {
  if (order === 'table') return inTableOrder(trades);
  const direction = order === 'oldest' ? 1 : -1;
  return trades.toSorted((a, b) => direction * byEntry(a, b));
}
