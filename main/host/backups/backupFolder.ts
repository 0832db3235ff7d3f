import { readdir, rename, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import type { BackupInfo } from '../../../shared/settings/backup';
import { compareText } from '../../../shared/values/compareText';
import { exists } from '../../platform/exists';
import { whenFree } from '../../platform/fileSteps';
import { BACKUP_FOLDER_NAME } from '../../platform/systemFolders';
import { type BackupManifest, readManifest } from './backupManifest';

export const DATABASE = 'kestrune.db';
export const SCREENSHOTS = 'screenshots';
/** Ends the name of a backup that is still being made, or that couldn't be given its name yet. */
export const PARTIAL = '.partial';

export type StoredBackup = BackupManifest & { name: string; folder: string };

/** The finished backups in a folder, newest first. */
export async function readBackups(backupFolder: string): Promise<StoredBackup[]> {
  if (!(await exists(backupFolder))) return [];
  const backups: StoredBackup[] = [];
  for (const entry of await readdir(backupFolder, { withFileTypes: true })) {
    const folder = join(backupFolder, entry.name);
    const manifest = entry.isDirectory() ? await readManifest(folder) : null;
    if (manifest === null || !(await exists(join(folder, DATABASE)))) continue;
    backups.push({ ...manifest, name: entry.name.replace(/\.partial$/, ''), folder });
  }
  return backups.toSorted((a, b) => compareText(b.createdAt, a.createdAt));
}

export function hasItsName({ folder }: StoredBackup): boolean {
  return !folder.endsWith(PARTIAL);
}

/** Windows renames no folder while one of its files is held, by an upload say: the backup then keeps the name it has. */
export async function giveName(backup: StoredBackup, giveUpMs?: number): Promise<StoredBackup> {
  const folder = join(dirname(backup.folder), backup.name);
  try {
    await whenFree(() => rename(backup.folder, folder), giveUpMs);
    return { ...backup, folder };
  } catch (error) {
    console.warn(`The backup "${backup.name}" gets its name later`, error);
    return backup;
  }
}

/** The backups as the page lists them, newest first. */
export async function listBackups(backupFolder: string): Promise<BackupInfo[]> {
  const backups = await readBackups(backupFolder);
  return Promise.all(backups.map(backupInfo));
}

/**
 * The backup folder that a picked folder stands for: one that is itself a backup is meant as one of many, and one without
 * backups, such as the drive of another PC, for the usual backup folder in it.
 */
export async function folderMeant(picked: string): Promise<string> {
  if ((await readManifest(picked)) !== null) return dirname(picked);
  const usual = join(picked, BACKUP_FOLDER_NAME);
  return (await hasBackups(usual)) && !(await hasBackups(picked)) ? usual : picked;
}

/** A folder that can't be read may be chosen all the same: the page says what is wrong with it. */
function hasBackups(folder: string): Promise<boolean> {
  return readBackups(folder).then(
    (backups) => backups.length > 0,
    () => false,
  );
}

/** Whether a folder is a backup or lies in one. */
export async function isInBackup(folder: string): Promise<boolean> {
  if ((await readManifest(folder)) !== null) return true;
  const parent = dirname(folder);
  return parent !== folder && isInBackup(parent);
}

async function backupInfo(backup: StoredBackup): Promise<BackupInfo> {
  const { name, kind, createdAt, trades, schemaVersion } = backup;
  const sizeBytes = backup.sizeBytes ?? (await folderSize(backup.folder));
  const missingScreenshots = backup.missingScreenshots.length;
  return { name, kind, createdAt, trades, schemaVersion, sizeBytes, missingScreenshots };
}

/** Asks the system about every file, which takes long where there are thousands. */
export async function folderSize(folder: string): Promise<number> {
  let sum = 0;
  for (const entry of await readdir(folder, { withFileTypes: true, recursive: true })) {
    if (entry.isFile()) sum += (await stat(join(entry.parentPath, entry.name))).size;
  }
  return sum;
}
