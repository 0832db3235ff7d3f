import type { Journal } from './database';
import {
  batchSpan,
  type FillColumns,
  type ImportedFill,
  type SameTradeFinder,
  type StoredFill,
  sameTradeFinder,
} from './sameTrade';

/** What the journal remembers of an imported trade that was removed for good, so that it doesn't come back. */
type RemovedTrade = StoredFill & { tradeKey: string };

type RemovedRow = FillColumns & { tradeKey: string; isListed: number; isExported: number };

/** Finds the removed trades that one of the batch repeats, although it came by another route. */
export function removedFinder(
  journal: Journal,
  batch: readonly ImportedFill[],
  fromStudy: boolean,
): SameTradeFinder<RemovedTrade> {
  const { from, to, sourceIds } = batchSpan(batch);
  const rows = journal
    .prepare<[string, string, string], RemovedRow>(
      `SELECT trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        entry_time AS entryTime, source_id AS sourceId, NOT from_study AS isListed,
        from_study AND time_zone IS NULL AS isExported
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
 * Answers, for one trade of a batch after another, whether one that came by another route and was removed keeps it out.
 * Each keeps out only one, and none that one of the batch has by its key: of several scalps at one price within a second,
 * the trader may have removed one.
 */
export function removedMatcher(
  journal: Journal,
  batch: readonly ImportedFill[],
  keys: readonly string[],
  fromStudy: boolean,
): (trade: ImportedFill) => boolean {
  const findRemoved = removedFinder(journal, batch, fromStudy);
  const used = new Set(keys);
  return (trade) => {
    const match = findRemoved(trade).find(({ tradeKey }) => !used.has(tradeKey));
    if (match) used.add(match.tradeKey);
    return match !== undefined;
  };
}

/** Lets removed trades come back; answers how many. */
export function forgetRemoved(journal: Journal, tradeKeys: readonly string[]): number {
  return journal
    .prepare('DELETE FROM removed_trades WHERE trade_key IN (SELECT value FROM json_each(?))')
    .run(JSON.stringify(tradeKeys)).changes;
}
