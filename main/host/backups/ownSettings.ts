import { randomUUID } from 'node:crypto';
import { watchedFolders } from '../../../shared/settings/autoImport';
import type { ExcursionSettings } from '../../../shared/trades/excursions';
import { dataFolders, foldersFound } from '../../sierra/dataFolders';
import type { Journal } from '../../store/database';
import {
  getAutoImport,
  getBackupSettings,
  getExcursionSettings,
  getJournalId,
  getKnownBackups,
  setAutoImport,
  setBackupSettings,
  setExcursionSettings,
  setJournalId,
  setKnownBackups,
} from '../../store/settings';

/**
 * Gives a backup, which may come from another PC or from someone else, what the present journal knows of this one: where
 * the files are and which backups are its own. Of a damaged journal that can't tell, nothing is taken over.
 */
export function keepOwnSettings(present: Journal, restored: Journal): void {
  const own = readOwn(present);
  setJournalId(restored, own?.id ?? randomUUID());
  if (own === null) return;
  const { backup, known, autoImport, excursions } = own;
  setKnownBackups(restored, [...getKnownBackups(restored).filter((id) => !known.includes(id)), ...known]);
  // Fewer kept would let the next backup remove what the trader may be looking for.
  setBackupSettings(restored, { ...backup, keep: Math.max(backup.keep, getBackupSettings(restored).keep) });
  // What nobody chose here gives way to what the backup's journal followed, unless there is nothing to follow.
  if (autoImport !== null && (autoImport.enabled || !getAutoImport(restored).enabled)) {
    setAutoImport(restored, autoImport);
  }
  if (excursions !== null && (isChosen(excursions) || foldersFound(restored).length === 0)) {
    setExcursionSettings(restored, { ...getExcursionSettings(restored), ...excursions });
  }
}

function isChosen({ dataFolder, extraDataFolders }: Pick<ExcursionSettings, 'dataFolder' | 'extraDataFolders'>) {
  return dataFolder !== null || extraDataFolders.length > 0;
}

function readOwn(journal: Journal) {
  try {
    const autoImport = getAutoImport(journal);
    const { dataFolder, extraDataFolders } = getExcursionSettings(journal);
    return {
      id: getJournalId(journal),
      backup: getBackupSettings(journal),
      known: getKnownBackups(journal),
      autoImport: watchedFolders(autoImport).length > 0 ? autoImport : null,
      excursions: dataFolders(journal).length > 0 ? { dataFolder, extraDataFolders } : null,
    };
  } catch (error) {
    console.error("Reading the damaged journal's settings failed", error);
    return null;
  }
}
