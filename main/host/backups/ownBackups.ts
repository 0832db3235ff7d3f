import { join } from 'node:path';
import { type BackupSettings, type BackupState, DEFAULT_BACKUP_SETTINGS } from '../../../shared/settings/backup';
import { readFolderNote, writeFolderNote } from '../../platform/folderNote';
import type { SystemFolders } from '../../platform/host';
import { isThere } from '../../sierra/files/isThere';
import type { Journal } from '../../store/database';
import { getBackupSettings, getJournalId, getLastRestore, readSetting, setBackupSettings } from '../../store/settings';
import { readBackups, type StoredBackup } from './backupFolder';
import { backupProblem, tryBackup } from './backupProblem';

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

export function changeBackupSettings({ journal, folders }: JournalPlace, settings: BackupSettings): void {
  noteBackupFolder(folders, settings.folder);
  try {
    getBackupSettings(journal);
  } catch {
    settingsMeanwhile = settings;
    return;
  }
  setBackupSettings(journal, settings);
}

const noteIn = ({ data }: SystemFolders) => join(data, 'backup-folder.json');

/** The trader's own backup folder is noted beside the journal: a new one finds it there when that has been lost. */
export function settleBackupFolder({ journal, folders }: JournalPlace): void {
  const folder = readFolderNote(noteIn(folders));
  settingsMeanwhile = { ...settingsMeanwhile, folder };
  if (readSetting(journal, 'backup') !== undefined) noteBackupFolder(folders, getBackupSettings(journal).folder);
  else if (folder !== null) setBackupSettings(journal, { ...DEFAULT_BACKUP_SETTINGS, folder });
}

/** The setting itself holds without the note, which the next start writes again. */
function noteBackupFolder(folders: SystemFolders, folder: string | null): void {
  const note = noteIn(folders);
  try {
    if (readFolderNote(note) !== folder) writeFolderNote(note, folder);
  } catch (error) {
    console.error('Noting the backup folder failed', error);
  }
}

/** The backup folder in use; it need not exist yet. */
export function backupRoot({ journal, folders }: JournalPlace): string {
  return backupRecords(journal).settings.folder ?? folders.backups;
}

type Look<Backup> = Pick<BackupState, 'found' | 'problem'> & { backups: Backup[] };

/** What there is in the backup folder. The usual one is made with the first backup, so that it never counts as missing. */
export async function lookForBackups<Backup>(
  place: JournalPlace,
  list: (backupFolder: string) => Promise<Backup[]>,
): Promise<Look<Backup>> {
  const folder = backupRoot(place);
  const found = backupRecords(place.journal).settings.folder === null || (await isThere(folder));
  // Listed only where it answers: a drive that sleeps would keep the page waiting.
  const listed = await tryBackup(async () => (found ? list(folder) : []));
  return { found, backups: listed.ok ? listed.value : [], problem: backupProblem() };
}

/** The backups of a journal, newest first; others may share the folder, and those without an id are nobody's. */
export async function ownBackups(journal: Journal, backupFolder: string): Promise<StoredBackup[]> {
  const id = getJournalId(journal);
  return (await readBackups(backupFolder)).filter((backup) => backup.journal !== null && backup.journal === id);
}
