import { type BackupSettings, type BackupState, DEFAULT_BACKUP_SETTINGS } from '../../../shared/settings/backup';
import type { SystemFolders } from '../../platform/host';
import type { Journal } from '../../store/database';
import { getBackupSettings, getJournalId, getLastRestore, setBackupSettings } from '../../store/settings';
import { readBackups, type StoredBackup } from './backupFolder';

/** The journal and the folders around it. */
export type JournalPlace = { journal: Journal; folders: SystemFolders };

/** What serves until the program ends while a damaged journal can't tell: it is to be restored all the same. */
let settingsMeanwhile = DEFAULT_BACKUP_SETTINGS;

export function backupRecords(journal: Journal): Pick<BackupState, 'settings' | 'lastRestore'> {
  try {
    return { settings: getBackupSettings(journal), lastRestore: getLastRestore(journal) };
  } catch {
    return { settings: settingsMeanwhile, lastRestore: null };
  }
}

export function changeBackupSettings(journal: Journal, settings: BackupSettings): void {
  try {
    getBackupSettings(journal);
  } catch {
    settingsMeanwhile = settings;
    return;
  }
  setBackupSettings(journal, settings);
}

/** The backup folder in use; it need not exist yet. */
export function backupRoot({ journal, folders }: JournalPlace): string {
  return backupRecords(journal).settings.folder ?? folders.backups;
}

/** The backups of a journal, newest first; others may share the folder, and those without an id are nobody's. */
export async function ownBackups(journal: Journal, backupFolder: string): Promise<StoredBackup[]> {
  const id = getJournalId(journal);
  return (await readBackups(backupFolder)).filter((backup) => backup.journal !== null && backup.journal === id);
}
