import type { DeletedTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatDateTime } from '../../../shared/values/format';
import { sideLabel } from './sideLabel';

export function searchWords(search: string): string[] {
  return search.toLowerCase().split(/\s+/).filter(Boolean);
}

/** All that a deleted trade can be found by. */
export function searchTextOf({ entryTime, symbol, direction, account, netPnl }: DeletedTrade): string {
  const parts = [formatDateTime(entryTime), entryTime, symbol, sideLabel(direction), account, formatCurrency(netPnl)];
  return parts.join(' ').toLowerCase();
}

export function matches(text: string, words: readonly string[]): boolean {
  return words.every((word) => text.includes(word));
}
