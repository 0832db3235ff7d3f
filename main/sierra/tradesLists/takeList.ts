import { basename } from 'node:path';
import type { Journal } from '../../store/database';
import { type KnownFile, rememberList } from '../../store/knownLists';
import { getAutoImport } from '../../store/settings';
import type { HeldLists } from './heldLists';
import type { ImportedList } from './importReports';
import { type AfterImport, importSierraFile, newTradeKeys } from './importTradesList';
import type { ParsedTradesList } from './tradesList';

type SavedFile = KnownFile & {
  modified: Date;
  /** The trader was asked about it and wants it. */
  isWanted: boolean;
};

/** Imports a saved list, or holds it for the trader's answer when it brings new trades; answers what was imported. */
export function takeList(
  journal: Journal,
  file: SavedFile,
  list: ParsedTradesList,
  { held, afterImport }: { held: HeldLists; afterImport: AfterImport },
): ImportedList | null {
  const { path, fingerprint, modified } = file;
  const fileName = basename(path);
  const remember = () => {
    // Positions that were open then will be closed in another list only, but what is damaged may be read one day.
    if (!list.isCutOff && list.damagedSkipped === 0) rememberList(journal, file);
  };
  if (file.isWanted || !getAutoImport(journal).confirm) {
    const { added, inBin } = importSierraFile(journal, path, afterImport, list, remember);
    return { fileName, added, inBin, leftOut: list.damagedSkipped };
  }
  const newTrades = newTradeKeys(journal, list);
  if (newTrades.length > 0) {
    held.hold({ path, fingerprint, fileName, modifiedAt: modified.toISOString() }, newTrades);
  } else {
    held.release(path);
    // Its commissions may be new to trades that the companion study has brought.
    importSierraFile(journal, path, afterImport, list, remember);
  }
  return null;
}
