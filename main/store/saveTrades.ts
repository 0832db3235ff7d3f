import { rateCommission } from '../../shared/accounts/commissions';
import { movedStop } from '../../shared/trades/risk';
import type { ImportedTrade, SaveResult } from '../../shared/trades/trade';
import { syncAccounts } from './accountSync';
import { fillCopiedStops } from './copiedStops';
import type { Journal } from './database';
import { platformZone } from './platformZone';
import { readRemovedTrades, removedMatches } from './removedTrades';
import { getCommissionSettings } from './settings';
import { STUDY_SOURCE, type StoredTradeFill, storedMatcher } from './storedFills';
import { tradeKeys } from './tradeKey';
import { inTransaction } from './transaction';

/**
 * Saves a batch of imported trades. One that the journal has already, by its key or by the same fills from another
 * route, is a duplicate; one that the trader deleted or removed for good stays out and counts as blocked.
 */
export function saveTrades(journal: Journal, trades: readonly ImportedTrade[], sourceFile: string): SaveResult {
  const importedAt = nextImportedAt();
  const fromStudy = sourceFile === STUDY_SOURCE;
  return inTransaction(journal, () => {
    const keys = tradeKeys(trades);
    const matchOf = storedMatcher(journal, trades, fromStudy);
    const removed = readRemovedTrades(journal, trades, keys, fromStudy);
    const insert = insertTrade(journal, sourceFile, importedAt);
    const enrich = enrichFromStudy(journal);
    const known = new Map(
      journal
        .prepare<[string], [index: number, isDeleted: number]>(
          'SELECT key, deleted_at IS NOT NULL FROM json_each(?) JOIN trades ON trade_key = value',
        )
        .raw()
        .all(JSON.stringify(keys)),
    );
    const counts = { added: 0, duplicates: 0, blocked: 0 };

    for (const [index, trade] of trades.entries()) {
      const key = keys[index] ?? '';
      const match = matchOf(trade);
      if (match) {
        if (fromStudy) enrich(match, trade);
        counts[match.deleted ? 'blocked' : 'duplicates'] += 1;
      } else if (removedMatches(removed, key, trade).length > 0) {
        counts.blocked += 1;
      } else if (!known.has(index) && insert(key, trade)) {
        counts.added += 1;
      } else {
        counts[known.get(index) === 1 ? 'blocked' : 'duplicates'] += 1;
      }
    }

    fillCopiedStops(journal);
    syncAccounts(journal);
    return { ...counts, importedAt };
  });
}

let lastImport = 0;

/** A time stamp that no other batch of this run has: the batch's trades are found by it. */
function nextImportedAt(): string {
  lastImport = Math.max(Date.now(), lastImport + 1);
  return new Date(lastImport).toISOString();
}

/** Answers whether the trade was new to the journal. */
function insertTrade(
  journal: Journal,
  sourceFile: string,
  importedAt: string,
): (key: string, trade: ImportedTrade) => boolean {
  const rates = getCommissionSettings(journal);
  // The study reports moments, which its trades show on the clock of this zone; a list holds the platform's own times.
  const timeZone = sourceFile === STUDY_SOURCE ? platformZone(journal) : null;
  // Only a known key may be passed over: "INSERT OR IGNORE" would also hide a value that the table refuses.
  const statement = journal.prepare(`INSERT INTO trades (trade_key, platform, account, symbol, contract, is_sim,
      direction, entry_time, exit_time, quantity, entry_price, exit_price, exits_json, gross_pnl, commission,
      max_open_profit, max_open_loss, imported_stop, imported_target, note, source_file, imported_at, reported_symbol,
      source_id, rate_commission, time_zone, moments_json)
    VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)
    ON CONFLICT (trade_key) DO NOTHING`);
  return (key, trade) => {
    const { account, symbol, quantity, commission: importedCommission } = trade;
    const { changes } = statement.run(
      key,
      trade.platform,
      trade.account,
      trade.symbol,
      trade.contract,
      trade.isSim ? 1 : 0,
      trade.direction,
      trade.entryTime,
      trade.exitTime,
      trade.quantity,
      trade.entryPrice,
      trade.exitPrice,
      JSON.stringify(trade.exits),
      trade.grossPnl,
      trade.commission,
      trade.maxOpenProfit,
      trade.maxOpenLoss,
      trade.stopPrice,
      trade.targetPrice ?? null,
      trade.note,
      sourceFile,
      importedAt,
      trade.reportedSymbol ?? null,
      trade.sourceId ?? null,
      rateCommission({ account, symbol, quantity, importedCommission }, rates),
      timeZone,
      trade.moments ? JSON.stringify(trade.moments) : null,
    );
    return changes === 1;
  };
}

/** The study knows the stop and target of an order, which a Trades list lacks. */
function enrichFromStudy(journal: Journal): (match: StoredTradeFill, trade: ImportedTrade) => void {
  const setSourceId = journal.prepare('UPDATE trades SET source_id = ? WHERE id = ? AND source_id IS NULL');
  const setStop = journal.prepare('UPDATE trades SET imported_stop = ? WHERE id = ?');
  const setTarget = journal.prepare('UPDATE trades SET imported_target = ? WHERE id = ? AND imported_target IS NULL');
  return (match, trade) => {
    if (match.sourceId === null && trade.sourceId) setSourceId.run(trade.sourceId, match.id);
    if (match.deleted) return;
    const stop = stopAfter(match, trade);
    if (stop !== match.importedStop) setStop.run(stop, match.id);
    if ((trade.targetPrice ?? null) !== null) setTarget.run(trade.targetPrice, match.id);
  };
}

/** The stop that a stored trade has once the study has reported it. */
function stopAfter({ fromStudy, importedStop }: StoredTradeFill, trade: ImportedTrade): number | null {
  const { stopPrice } = trade;
  if (stopPrice === null || importedStop === null) return stopPrice ?? importedStop;
  // The study may write the stop only after the trade was saved; the one that it came with stays, if it tells the risk.
  return fromStudy ? movedStop(trade, stopPrice, importedStop) : movedStop(trade, importedStop, stopPrice);
}
