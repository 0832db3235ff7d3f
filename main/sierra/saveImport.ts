import type { ImportedTrade } from '../../shared/trades/trade';
import type { Journal } from '../store/database';
import { journalState } from '../store/journalState';
import { getAllowReimport } from '../store/settings';
import { applyNoteTags } from '../store/tags/noteTags';
import { type SavedTrades, saveTrades } from '../store/trades/saveTrades';
import { inTransaction } from '../store/transaction';
import { importedIds } from './importedIds';

export type SavedImport = SavedTrades & {
  /** Of the added ones, those that joined their deleted account in the bin. */
  inBin: number;
  /** All others. */
  addedIds: number[];
  /** Whether the journal is another than before, be it only by what a known trade has got. */
  hasChanged: boolean;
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
    const before = journalState(journal);
    const saved = saveTrades(journal, trades, sourceFile, mayBringBackDeleted && getAllowReimport(journal));
    const result = { ...saved, hasChanged: journalState(journal) !== before };
    // A fills file comes again with every fill, mostly with nothing new.
    if (saved.added === 0) return { ...result, inBin: 0, addedIds: [] };
    const addedIds = importedIds(journal, saved);
    applyNoteTags(journal, addedIds);
    return { ...result, inBin: saved.added - addedIds.length, addedIds };
  });
}
