/*
 * Joins a trade's values, as shown and as stored, into one text to search.
 */
import type { DeletedTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatDateTime } from '../../../shared/values/format';
import { searchText } from '../../../shared/values/matches';
import { sideLabel } from './sideLabel';

/** All that a deleted trade can be found by. */
export function searchTextOf({ entryTime, symbol, direction, account, accountName, netPnl }: DeletedTrade): string {
  // The entry time goes in twice, so '14 mar' and '2025-03' both find the same trade.
  const trade = [formatDateTime(entryTime), entryTime, symbol, sideLabel(direction), formatCurrency(netPnl)];
  return searchText([...trade, accountName, account].join(' '));
}
