import type { Journal } from '../database';
import { pairTrades } from './pairTrades';
import {
  batchSpan,
  type FillColumns,
  type ImportedFill,
  type SameTradeFinder,
  type StoredFill,
  sameTradeFinder,
} from './sameTrade';

/** What the journal remembers of an imported trade that was removed for good, so that it doesn't come back. */
type RemovedTrade = StoredFill & {
  id: number;
  tradeKey: string;
  /** Not known of those that were removed long ago. */
  exitPrice: number | null;
};

type RemovedRow = FillColumns &
  Pick<RemovedTrade, 'id' | 'tradeKey' | 'exitPrice'> & { isListed: number; isExported: number };

/** Finds the removed trades that one of the batch repeats, although it came by another route. */
export function removedFinder(
  journal: Journal,
  batch: readonly ImportedFill[],
  fromStudy: boolean,
): SameTradeFinder<RemovedTrade> {
  const { from, to, sourceIds } = batchSpan(batch);
  const rows = journal
    .prepare<[string, string, string], RemovedRow>(
      `SELECT rowid AS id, trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        exit_price AS exitPrice, entry_time AS entryTime, gross_pnl AS grossPnl, source_id AS sourceId,
        NOT from_study AS isListed, from_study AND time_zone IS NULL AS isExported
      FROM removed_trades
      WHERE rowid IN (
        SELECT rowid FROM removed_trades WHERE entry_time BETWEEN ? AND ?
        UNION ALL SELECT rowid FROM removed_trades WHERE source_id IN (SELECT value FROM json_each(?)))`,
    )
    .all(from, to, sourceIds);
  return sameTradeFinder(
    rows.map((row) => ({ ...row, isListed: row.isListed === 1, isExported: row.isExported === 1 })),
    fromStudy,
  );
}

/**
 * The places of those in a batch that were removed for good after they had come by another route. Each removed trade keeps
 * out only one, and none when one of the batch has its key.
 */
export function removedPlaces(
  journal: Journal,
  batch: readonly { index: number; trade: ImportedFill }[],
  ownKeys: ReadonlySet<string>,
  fromStudy: boolean,
): Iterable<number> {
  const trades = batch.map(({ trade }) => trade);
  const findRemoved = removedFinder(journal, trades, fromStudy);
  return pairTrades(batch, (trade) => findRemoved(trade).filter(({ tradeKey }) => !ownKeys.has(tradeKey))).keys();
}

/** Lets removed trades come back; answers how many. */
export function forgetRemoved(journal: Journal, tradeKeys: readonly string[]): number {
  return journal
    .prepare('DELETE FROM removed_trades WHERE trade_key IN (SELECT value FROM json_each(?))')
    .run(JSON.stringify(tradeKeys)).changes;
}
