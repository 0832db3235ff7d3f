import { rateCommission } from '../../../shared/accounts/commissions';
import type { ImportedTrade, SaveResult } from '../../../shared/trades/trade';
import { syncAccounts } from '../accounts/accountSync';
import { commissionFiller } from '../accounts/commissionRater';
import type { Journal } from '../database';
import { insertRows } from '../insertRows';
import type { KnownTrade } from '../matching/comparedTrades';
import { findStored } from '../matching/findStored';
import { routeOf } from '../matching/storedFills';
import { platformZone } from '../platformZone';
import { getCommissionSettings } from '../settings';
import { inTransaction } from '../transaction';
import { followList } from '../zoneCorrection/followList';
import { fillCopiedStops } from './copiedStops';
import { deletedInBatch, forgetTrades, simulatedOf } from './deletedTrades';
import { enrichFromList, enrichFromStudy } from './enrichTrade';

export type SavedTrades = SaveResult & {
  /** Deleted trades that came back with the batch. */
  reimported: number;
  /** The deleted simulated trades that would have come back if they might. */
  simsLeftOut: number[];
  /** Screenshot files that nothing names any more. */
  freedFiles: string[];
};

/**
 * Saves a batch of imported trades. One that the journal has already is a duplicate; one that the trader deleted or
 * removed for good stays out and counts as blocked, unless it may come back: then it is new.
 */
export function saveTrades(
  journal: Journal,
  trades: readonly ImportedTrade[],
  sourceFile: string,
  mayBringBackDeleted = false,
): SavedTrades {
  const importedAt = nextImportedAt();
  const route = routeOf(sourceFile);
  return inTransaction(journal, () => {
    const found = findStored(journal, trades, route);
    const { stored, keys } = found;
    const deleted = deletedInBatch(journal, trades, found, route);
    const cameBack = mayBringBackDeleted ? deleted : new Map<number, KnownTrade>();
    const simsLeftOut = mayBringBackDeleted ? [] : simulatedOf(trades, deleted);
    const freedFiles = forgetTrades(
      journal,
      Array.from(cameBack.values(), ({ id }) => id),
    );
    for (const index of cameBack.keys()) stored.delete(index);
    if (route === 'list') followList(journal, found, trades);

    const insert = insertTrade(journal, sourceFile, importedAt);
    const enrich = route === 'study' ? enrichFromStudy(journal) : enrichFromList(journal);
    const fillCommission = commissionFiller(journal);
    const counts = { added: 0, duplicates: 0, blocked: 0 };
    for (const [index, trade] of trades.entries()) {
      const known = stored.get(index);
      if (known) {
        // What another journal may add, its own import fills in.
        if (route !== 'export') enrich(known, trade);
        fillCommission(known, trade.commission);
        counts[known.deleted ? 'blocked' : 'duplicates'] += 1;
      } else {
        // By its former id the study knows a trade that came back also at another hour.
        insert(keys[index] ?? '', trade, trade.sourceId ?? cameBack.get(index)?.sourceId);
        counts.added += 1;
      }
    }

    fillCopiedStops(journal);
    syncAccounts(journal);
    return { ...counts, importedAt, reimported: cameBack.size, simsLeftOut, freedFiles };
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
): (key: string, trade: ImportedTrade, sourceId?: string | null) => void {
  const rates = getCommissionSettings(journal);
  // The study reports moments, which its trades show on the clock of this zone; a list holds the platform's own times.
  const timeZone = routeOf(sourceFile) === 'study' ? platformZone(journal) : null;
  const insert = insertRows(journal, 'trades');
  return (key, trade, sourceId) => {
    const { account, symbol, quantity, commission: importedCommission } = trade;
    insert({
      trade_key: key,
      platform: trade.platform,
      account,
      symbol,
      contract: trade.contract,
      is_sim: trade.isSim ? 1 : 0,
      direction: trade.direction,
      entry_time: trade.entryTime,
      exit_time: trade.exitTime,
      quantity,
      entry_price: trade.entryPrice,
      exit_price: trade.exitPrice,
      exits_json: JSON.stringify(trade.exits),
      gross_pnl: trade.grossPnl,
      commission: importedCommission,
      max_open_profit: trade.maxOpenProfit,
      max_open_loss: trade.maxOpenLoss,
      imported_stop: trade.stopPrice,
      imported_target: trade.targetPrice ?? null,
      note: trade.note,
      source_file: sourceFile,
      imported_at: importedAt,
      reported_symbol: trade.reportedSymbol ?? null,
      source_id: sourceId ?? null,
      rate_commission: rateCommission({ account, symbol, quantity, importedCommission }, rates),
      time_zone: timeZone,
      moments_json: trade.moments ? JSON.stringify(trade.moments) : null,
    });
  };
}
