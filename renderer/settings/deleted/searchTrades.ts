import type { DeletedTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatDateTime } from '../../../shared/values/format';
import { sideLabel } from './sideLabel';

/** All that a deleted trade can be found by. */
export function searchTextOf({ entryTime, symbol, direction, account, netPnl }: DeletedTrade): string {
  const parts = [formatDateTime(entryTime), entryTime, symbol, sideLabel(direction), account, formatCurrency(netPnl)];
  return parts.join(' ').toLowerCase();
}
