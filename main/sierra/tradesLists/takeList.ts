import { basename } from 'node:path';
import { isImportNews } from '../../../shared/settings/autoImport';
import type { Journal } from '../../store/database';
import { type KnownFile, rememberList } from '../../store/knownLists';
import { findStored } from '../../store/matching/findStored';
import { getAutoImport } from '../../store/settings';
import type { HeldLists } from './heldLists';
import type { ImportedList } from './importReports';
import { type AfterImport, countSimsLeftOut, importSierraFile, newTradeKeys } from './importTradesList';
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
  const takeIn = (): ImportedList => {
    const { added, inBin, addedIds, simsLeftOut } = importSierraFile(journal, path, afterImport, list, remember);
    return { fileName, added, inBin, addedIds, leftOut: list.damagedSkipped, simsLeftOut };
  };
  if (file.isWanted || !getAutoImport(journal).confirm) return takeIn();
  const found = findStored(journal, list.trades, 'list');
  const newTrades = newTradeKeys(journal, list, found);
  if (newTrades.length > 0) {
    const simsLeftOut = countSimsLeftOut(journal, list, found);
    held.hold({ path, fingerprint, fileName, modifiedAt: modified.toISOString(), simsLeftOut }, newTrades);
    return null;
  }
  held.release(path);
  // Its commissions may be new to trades that the companion study has brought.
  const imported = takeIn();
  return isImportNews(imported) ? imported : null;
}
