import type { Journal } from '../database';
import { pairTrades } from './pairTrades';
import {
  batchSpan,
  type ImportedFill,
  type Route,
  type SameTradeFinder,
  type Span,
  type StoredFill,
  sameTradeFinder,
} from './sameTrade';

/** What the journal remembers of an imported trade that was removed for good, so that it doesn't come back. */
export type RemovedTrade = StoredFill & {
  id: number;
  tradeKey: string;
};

/** Finds the removed trades that one of the batch repeats, although it came by another route. */
export function removedFinder(
  journal: Journal,
  batch: readonly ImportedFill[],
  route: Route,
): SameTradeFinder<RemovedTrade> {
  return sameTradeFinder(readRemoved(journal, batchSpan(batch)), route);
}

export function readRemoved(journal: Journal, { from, to, sourceIds }: Span): RemovedTrade[] {
  return journal
    .prepare<[string, string, string], RemovedTrade>(
      `SELECT rowid AS id, trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        exit_price AS exitPrice, entry_time AS entryTime, gross_pnl AS grossPnl, source_id AS sourceId,
        CASE WHEN NOT from_study THEN 'list' WHEN time_zone IS NULL THEN 'export' ELSE 'study' END AS route
      FROM removed_trades
      WHERE rowid IN (
        SELECT rowid FROM removed_trades WHERE entry_time BETWEEN ? AND ?
        UNION ALL SELECT rowid FROM removed_trades WHERE source_id IN (SELECT value FROM json_each(?)))`,
    )
    .all(from, to, sourceIds);
}

/**
 * The places of those in a batch that were removed for good after they had come by another route. Each removed trade keeps
 * out only one, and none when one of the batch has its key.
 */
export function removedPlaces(
  journal: Journal,
  batch: readonly { index: number; trade: ImportedFill }[],
  ownKeys: ReadonlySet<string>,
  route: Route,
): Iterable<number> {
  const trades = batch.map(({ trade }) => trade);
  const findRemoved = removedFinder(journal, trades, route);
  return pairTrades(batch, (trade) => findRemoved(trade).filter(({ tradeKey }) => !ownKeys.has(tradeKey))).keys();
}

/** Lets removed trades come back; answers how many. */
export function forgetRemoved(journal: Journal, tradeKeys: readonly string[]): number {
  return journal
    .prepare('DELETE FROM removed_trades WHERE trade_key IN (SELECT value FROM json_each(?))')
    .run(JSON.stringify(tradeKeys)).changes;
}
