import type { ImportedTrade } from '../../shared/trades/trade';
import type { Journal } from './database';
import { batchSpan, type FillColumns, type SameTradeFinder, type StoredFill, sameTradeFinder } from './sameTrade';

/** What the journal remembers of an imported trade that was removed for good, so that it doesn't come back. */
type RemovedTrade = StoredFill & { tradeKey: string };

type RemovedTrades = {
  byKey: ReadonlyMap<string, RemovedTrade>;
  repeatedBy: SameTradeFinder<RemovedTrade>;
};

type RemovedRow = FillColumns & { tradeKey: string; fromStudy: number };

/** Reads what can keep a trade of the batch out, which has these keys. */
export function readRemovedTrades(
  journal: Journal,
  batch: readonly ImportedTrade[],
  keys: readonly string[],
  fromStudy: boolean,
): RemovedTrades {
  const { from, to, sourceIds } = batchSpan(batch);
  const rows = journal
    .prepare<[string, string, string, string], RemovedRow>(
      `SELECT trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        entry_time AS entryTime, source_id AS sourceId, from_study AS fromStudy
      FROM removed_trades
      WHERE rowid IN (
        SELECT removed_trades.rowid FROM json_each(?) CROSS JOIN removed_trades ON trade_key = value
        UNION ALL SELECT rowid FROM removed_trades WHERE entry_time BETWEEN ? AND ?
        UNION ALL SELECT rowid FROM removed_trades WHERE source_id IN (SELECT value FROM json_each(?)))`,
    )
    .all(JSON.stringify(keys), from, to, sourceIds)
    .map((row) => ({ ...row, fromStudy: row.fromStudy === 1 }));
  return {
    byKey: new Map(rows.map((row) => [row.tradeKey, row])),
    repeatedBy: sameTradeFinder(
      rows.filter((row) => fromStudy || row.fromStudy),
      fromStudy,
    ),
  };
}

/** The keys of the remembered trades that keep an incoming one out of the journal. */
export function removedMatches(removed: RemovedTrades, key: string, trade: ImportedTrade): string[] {
  const others = removed.repeatedBy(trade).map((record) => record.tradeKey);
  return [...new Set(removed.byKey.has(key) ? [key, ...others] : others)];
}

/**
 * Answers, for one trade of a batch after another, whether one that came by another route and was removed keeps it out.
 * Each keeps out only one: of several scalps at one price within a second, the trader may have removed one.
 */
export function removedMatcher({ repeatedBy }: RemovedTrades): (trade: ImportedTrade) => boolean {
  const used = new Set<RemovedTrade>();
  return (trade) => {
    const match = repeatedBy(trade).find((record) => !used.has(record));
    if (match) used.add(match);
    return match !== undefined;
  };
}
