import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { type SavedImport, saveImport } from '../saveImport';
import type { StudyTrades } from './studyTrades';

export type StudyImport = Omit<StudyTrades, 'trades'> &
  Pick<SavedImport, 'added' | 'inBin' | 'addedIds' | 'hasChanged' | 'reimported'>;

type StudyImportOptions = {
  /** The trader asked for the trades again, so that deleted ones may come back. */
  resend: boolean;
  /** Gets the screenshot files that nothing names any more, after the trades are safely stored. */
  freeFiles: (names: string[]) => void;
};

/** Saves the newly finished trades of a fills file that the journal lacks. */
export function importStudyFile(
  journal: Journal,
  { trades, ...leftOut }: StudyTrades,
  { resend, freeFiles }: StudyImportOptions,
): StudyImport {
  if (trades.length === 0) return { added: 0, inBin: 0, addedIds: [], hasChanged: false, reimported: 0, ...leftOut };
  const saved = saveImport(journal, trades, STUDY_SOURCE, resend);
  const { added, inBin, addedIds, hasChanged, reimported, freedFiles } = saved;
  if (freedFiles.length > 0) freeFiles(freedFiles);
  return { added, inBin, addedIds, hasChanged, reimported, ...leftOut };
}
