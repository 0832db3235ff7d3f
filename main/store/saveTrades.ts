import { rateCommission } from '../../shared/accounts/commissions';
import { movedStop } from '../../shared/trades/risk';
import type { ImportedTrade, SaveResult } from '../../shared/trades/trade';
import { syncAccounts } from './accountSync';
import { commissionRater } from './commissionRater';
import { fillCopiedStops } from './copiedStops';
import type { Journal } from './database';
import { findStored } from './findStored';
import { platformZone } from './platformZone';
import { removedMatcher } from './removedTrades';
import type { ImportedFill } from './sameTrade';
import { getCommissionSettings } from './settings';
import { STUDY_SOURCE, type StoredTradeFill } from './storedFills';
import { symbolSetter } from './symbolSetter';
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
    const { known, matches } = findStored(journal, trades, keys, fromStudy);
    const isRemoved = removedMatcher(journal, trades, fromStudy);
    const insert = insertTrade(journal, sourceFile, importedAt);
    const enrich = fromStudy ? enrichFromStudy(journal) : enrichFromList(journal);
    const counts = { added: 0, duplicates: 0, blocked: 0 };

    for (const [index, trade] of trades.entries()) {
      const key = keys[index] ?? '';
      const match = matches.get(index);
      if (match) enrich(match, trade);
      const isDeleted = match ? match.deleted : known.get(index);
      if (isDeleted !== undefined) {
        counts[isDeleted ? 'blocked' : 'duplicates'] += 1;
      } else if (isRemoved(trade)) {
        counts.blocked += 1;
      } else {
        insert(key, trade);
        counts.added += 1;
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

function insertTrade(
  journal: Journal,
  sourceFile: string,
  importedAt: string,
): (key: string, trade: ImportedTrade) => void {
  const rates = getCommissionSettings(journal);
  // The study reports moments, which its trades show on the clock of this zone; a list holds the platform's own times.
  const timeZone = sourceFile === STUDY_SOURCE ? platformZone(journal) : null;
  const statement = journal.prepare(`INSERT INTO trades (trade_key, platform, account, symbol, contract, is_sim,
      direction, entry_time, exit_time, quantity, entry_price, exit_price, exits_json, gross_pnl, commission,
      max_open_profit, max_open_loss, imported_stop, imported_target, note, source_file, imported_at, reported_symbol,
      source_id, rate_commission, time_zone, moments_json)
    VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`);
  return (key, trade) => {
    const { account, symbol, quantity, commission: importedCommission } = trade;
    statement.run(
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
  };
}

type Enrich<Trade> = (match: StoredTradeFill, trade: Trade) => void;

/** What the study tells of a trade that came by another route. */
export type ReportedTrade = ImportedFill & Pick<ImportedTrade, 'stopPrice' | 'targetPrice'>;

/** A Trades list knows the commission, which the study lacks: the trade is then as if the list had come first. */
function enrichFromList(journal: Journal): Enrich<ImportedTrade> {
  const setCommission = journal.prepare('UPDATE trades SET commission = ? WHERE id = ?');
  const rate = commissionRater(journal);
  return (match, { commission }) => {
    if (match.commission !== 0 || commission === 0) return;
    setCommission.run(commission, match.id);
    rate(match.id);
  };
}

/** The study knows the stop and target of an order, which a Trades list lacks, and a micro by its name. */
export function enrichFromStudy(journal: Journal): Enrich<ReportedTrade> {
  const setSourceId = journal.prepare('UPDATE trades SET source_id = ? WHERE id = ? AND source_id IS NULL');
  const setStop = journal.prepare('UPDATE trades SET imported_stop = ? WHERE id = ?');
  const setTarget = journal.prepare('UPDATE trades SET imported_target = ? WHERE id = ? AND imported_target IS NULL');
  const rename = symbolSetter(journal);
  return (match, trade) => {
    if (match.sourceId === null && trade.sourceId) setSourceId.run(trade.sourceId, match.id);
    if (match.symbol !== trade.symbol && !match.isEdited) rename(match.id, trade.symbol);
    if (match.deleted) return;
    const stop = stopAfter(match, trade);
    if (stop !== match.importedStop) setStop.run(stop, match.id);
    if ((trade.targetPrice ?? null) !== null) setTarget.run(trade.targetPrice, match.id);
  };
}

/** The stop that a stored trade has once the study has reported it. */
function stopAfter({ fromStudy, importedStop }: StoredTradeFill, trade: ReportedTrade): number | null {
  const { stopPrice } = trade;
  if (stopPrice === null || importedStop === null) return stopPrice ?? importedStop;
  // The study may write the stop only after the trade was saved; the one that it came with stays, if it tells the risk.
  return fromStudy ? movedStop(trade, stopPrice, importedStop) : movedStop(trade, importedStop, stopPrice);
}
