import { basename } from 'node:path';
import type { ImportSummary } from '../../shared/settings/autoImport';
import type { Journal } from '../store/database';
import { getAllowReimport } from '../store/settings';
import { tradeKeys } from '../store/tradeKey';
import { readTextFile } from './readTextFile';
import { saveImport } from './saveImport';
import { parseSierraTradesList } from './tradesList';

/** What follows once the trades are safely stored. */
export type AfterImport = {
  /** Gets the screenshot files that nothing names any more. */
  freeFiles(names: string[]): void;
  /** Gets the new trades. */
  onAdded(tradeIds: number[]): void;
};

/** Brings a saved Trades list into the journal; raises a `SierraImportError` when it can't be read. */
export function importSierraFile(journal: Journal, path: string, after: AfterImport): ImportSummary {
  const { trades, openPositionsSkipped, warnings } = parseSierraTradesList(readTextFile(path));
  const fileName = basename(path);
  const saved = saveImport(journal, trades, fileName, true);
  if (saved.freedFiles.length > 0) after.freeFiles(saved.freedFiles);
  if (saved.addedIds.length > 0) after.onAdded(saved.addedIds);
  return {
    fileName,
    tradesFound: trades.length,
    added: saved.added,
    duplicates: saved.duplicates,
    blocked: saved.blocked,
    reimported: saved.reimported,
    openPositionsSkipped,
    warnings,
  };
}

/** How many trades of a saved Trades list the journal lacks. */
export function previewSierraFile(journal: Journal, path: string): { fileName: string; newTrades: number } {
  const { trades } = parseSierraTradesList(readTextFile(path));
  const isKnown = journal.prepare<{ key: string }, number>(getAllowReimport(journal) ? STAYS_OUT : KNOWN).pluck();
  const newTrades = tradeKeys(trades).filter((key) => isKnown.get({ key }) === 0).length;
  return { fileName: basename(path), newTrades };
}

const KNOWN = `SELECT EXISTS (SELECT 1 FROM trades WHERE trade_key = @key)
  OR EXISTS (SELECT 1 FROM removed_trades WHERE trade_key = @key)`;

// Deleted trades are new when the import may bring them back, but for those whose account is in the bin.
const STAYS_OUT = `WITH binned AS (SELECT name FROM accounts WHERE deleted_at IS NOT NULL)
  SELECT EXISTS (SELECT 1 FROM trades WHERE trade_key = @key AND (deleted_at IS NULL OR account IN binned))
    OR EXISTS (SELECT 1 FROM removed_trades WHERE trade_key = @key AND account IN binned)`;
