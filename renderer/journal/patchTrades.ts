import { byEntry } from '../../shared/trades/entryOrder';
import type { StoredTrade } from '../../shared/trades/trade';

/**
 * The list with fresh records in place of those with the same id, latest entry first also after a changed entry time.
 * Untouched trades stay the same objects, since figures further down are remembered by them.
 */
export function patchTrades(list: readonly StoredTrade[], fresh: readonly StoredTrade[]): StoredTrade[] {
  const byId = new Map(fresh.map((trade) => [trade.id, trade]));
  return list.map((trade) => byId.get(trade.id) ?? trade).sort((a, b) => byEntry(b, a));
}
