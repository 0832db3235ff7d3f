import type { ImportedTrade, SaveResult } from '../../shared/trades/trade';
import type { Journal } from '../store/database';
import { journalState } from '../store/journalState';
import { getAllowReimport } from '../store/settings';
import { applyNoteTags } from '../store/tags/noteTags';
import { clearDeletedMatches } from '../store/trades/deletedTrades';
import { saveTrades } from '../store/trades/saveTrades';
import { inTransaction } from '../store/transaction';
import { importedIds } from './importedIds';

export type SavedImport = SaveResult & {
  /** Of the added ones, those that joined their deleted account in the bin. */
  inBin: number;
  /** All others. */
  addedIds: number[];
  /** Deleted trades that were cleared for the batch to bring back. */
  reimported: number;
  /** Whether the journal is another than before, be it only by what a known trade has got. */
  hasChanged: boolean;
  /** Screenshot files that nothing names any more. */
  freedFiles: string[];
};

/**
 * Saves a batch of imported trades with everything that belongs to it, or nothing: a failure leaves the deleted
 * trades in the bin, with their notes and screenshots.
 */
export function saveImport(
  journal: Journal,
  trades: ImportedTrade[],
  sourceFile: string,
  mayBringBackDeleted: boolean,
): SavedImport {
  return inTransaction(journal, () => {
    const cleared =
      mayBringBackDeleted && getAllowReimport(journal)
        ? clearDeletedMatches(journal, trades)
        : { trades: 0, files: [] };
    const before = journalState(journal);
    const saved = saveTrades(journal, trades, sourceFile);
    const hasChanged = journalState(journal) !== before;
    const result = { ...saved, hasChanged, reimported: cleared.trades, freedFiles: cleared.files };
    // A fills file comes again with every fill, mostly with nothing new.
    if (saved.added === 0) return { ...result, inBin: 0, addedIds: [] };
    const addedIds = importedIds(journal, saved);
    applyNoteTags(journal, addedIds);
    return { ...result, inBin: saved.added - addedIds.length, addedIds };
  });
}
