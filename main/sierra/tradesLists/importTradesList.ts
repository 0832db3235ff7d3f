import { statSync } from 'node:fs';
import { basename } from 'node:path';
import type { ImportSummary } from '../../../shared/settings/autoImport';
import type { Journal } from '../../store/database';
import { type FoundTrades, findStored } from '../../store/matching/findStored';
import { getAllowReimport } from '../../store/settings';
import { deletedInBatch, simulatedOf } from '../../store/trades/deletedTrades';
import { tradedSymbols } from '../../store/trades/tradedSymbols';
import { inTransaction } from '../../store/transaction';
import { readTextFile } from '../files/readTextFile';
import { saveImport } from '../saveImport';
import { type ParsedTradesList, parseSierraTradesList } from './tradesList';

/** What follows once the trades are safely stored. */
export type AfterImport = {
  /** Gets the screenshot files that nothing names any more. */
  freeFiles(names: string[]): void;
  /** Gets the new trades. */
  onAdded(tradeIds: number[]): void;
  /** Without new trades, those that the journal had have got something: a commission or a stop. */
  onChanged(): void;
};

/** A file that hasn't changed for this long is finished, even when its last line has no end. */
export const FINISHED_MS = 30_000;

/** Reads a saved Trades list; raises a `SierraImportError` when it can't be read. */
export function readTradesList(journal: Journal, path: string): ParsedTradesList {
  return parseTradesList(journal, readTextFile(path), isLongUnchanged(path));
}

/** Reads the text of one; `isFinished` says that it hasn't changed for long. */
export function parseTradesList(journal: Journal, text: string, isFinished: boolean): ParsedTradesList {
  const accounts = journal.prepare<[], string>('SELECT name FROM accounts').pluck().all();
  return parseSierraTradesList(text, { isFinished, accounts }, tradedSymbols(journal));
}

/** Another computer's clock, or this one's before it was set back, may have dated the file in the future. */
function isLongUnchanged(path: string): boolean {
  return Math.abs(Date.now() - statSync(path).mtimeMs) >= FINISHED_MS;
}

const CUT_OFF =
  'The file seems cut off at its end, so the last position was left out. Save the Trades list again and import it once more.';

/** Brings a saved Trades list into the journal; what `saveToo` writes is kept or lost together with the trades. */
export function importSierraFile(
  journal: Journal,
  path: string,
  after: AfterImport,
  { trades, openPositionsSkipped, warnings, isCutOff } = readTradesList(journal, path),
  saveToo = () => {},
): ImportSummary {
  const fileName = basename(path);
  const saved = inTransaction(journal, () => {
    saveToo();
    return saveImport(journal, trades, fileName, true);
  });
  if (saved.freedFiles.length > 0) after.freeFiles(saved.freedFiles);
  if (saved.addedIds.length > 0) after.onAdded(saved.addedIds);
  else if (saved.hasChanged) after.onChanged();
  return {
    fileName,
    tradesFound: trades.length,
    added: saved.added,
    inBin: saved.inBin,
    addedIds: saved.addedIds,
    duplicates: saved.duplicates,
    blocked: saved.blocked,
    reimported: saved.reimported,
    simsLeftOut: saved.simsLeftOut,
    openPositionsSkipped,
    warnings: isCutOff ? [CUT_OFF, ...warnings] : warnings,
  };
}

type Trades = Pick<ParsedTradesList, 'trades'>;

/** The keys of a Trades list's trades that its import would add. */
export function newTradeKeys(
  journal: Journal,
  { trades }: Trades,
  found = findStored(journal, trades, 'list'),
): string[] {
  const comeBack = getAllowReimport(journal) ? deletedInBatch(journal, trades, found, 'list') : undefined;
  return found.keys.filter((_, index) => !found.stored.has(index) || comeBack?.has(index));
}

/** How many simulated trades its import would leave out only because deleted ones may not come back. */
export function countSimsLeftOut(journal: Journal, { trades }: Trades, found: FoundTrades): number {
  return getAllowReimport(journal) ? 0 : simulatedOf(trades, deletedInBatch(journal, trades, found, 'list')).length;
}
