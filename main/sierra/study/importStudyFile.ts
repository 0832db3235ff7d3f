import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/storedFills';
import { saveImport } from '../saveImport';
import type { StudyTrades } from './studyTrades';

export type StudyImport = Omit<StudyTrades, 'trades'> & { added: number; addedIds: number[]; reimported: number };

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
  if (trades.length === 0) return { added: 0, addedIds: [], reimported: 0, ...leftOut };
  const { added, addedIds, reimported, freedFiles } = saveImport(journal, trades, STUDY_SOURCE, resend);
  if (freedFiles.length > 0) freeFiles(freedFiles);
  return { added, addedIds, reimported, ...leftOut };
}
