import { existsSync, readdirSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { BackupInfo } from '../../../shared/settings/backup';
import { compareText } from '../../../shared/values/compareText';
import { moveFile } from '../../platform/fileSteps';
import { type BackupManifest, readManifest } from './backupManifest';

export const DATABASE = 'kestrune.db';
export const SCREENSHOTS = 'screenshots';
/** Ends the name of a backup that is still being made, or that couldn't be given its name yet. */
export const PARTIAL = '.partial';

export type StoredBackup = BackupManifest & { name: string; folder: string };

/** The finished backups in a folder, newest first. */
export function readBackups(backupFolder: string): StoredBackup[] {
  if (!existsSync(backupFolder)) return [];
  return readdirSync(backupFolder, { withFileTypes: true })
    .filter((entry) => entry.isDirectory())
    .flatMap((entry) => {
      const folder = join(backupFolder, entry.name);
      const manifest = readManifest(folder);
      if (manifest === null || !existsSync(join(folder, DATABASE))) return [];
      return [{ ...manifest, name: entry.name.replace(/\.partial$/, ''), folder }];
    })
    .toSorted((a, b) => compareText(b.createdAt, a.createdAt));
}

export function hasItsName({ folder }: StoredBackup): boolean {
  return !folder.endsWith(PARTIAL);
}

/** Windows renames no folder while one of its files is held, by an upload say: the backup then keeps the name it has. */
export function giveName(backup: StoredBackup, giveUpMs?: number): StoredBackup {
  const folder = join(dirname(backup.folder), backup.name);
  try {
    moveFile(backup.folder, folder, giveUpMs);
    return { ...backup, folder };
  } catch (error) {
    console.warn(`The backup "${backup.name}" gets its name later`, error);
    return backup;
  }
}

/** The backups as the page lists them, newest first. */
export function listBackups(backupFolder: string): BackupInfo[] {
  return readBackups(backupFolder).map(backupInfo);
}

/** The backup folder that a picked folder stands for: one that is itself a backup is meant as one of many. */
export function folderAround(picked: string): string {
  return readManifest(picked) === null ? picked : dirname(picked);
}

export function backupInfo({
  name,
  folder,
  kind,
  createdAt,
  trades,
  schemaVersion,
  sizeBytes,
}: StoredBackup): BackupInfo {
  return { name, kind, createdAt, trades, schemaVersion, sizeBytes: sizeBytes ?? folderSize(folder) };
}

export function holdsScreenshots({ folder }: StoredBackup): boolean {
  return existsSync(join(folder, SCREENSHOTS));
}

/** Asks the system about every file, which takes long where there are thousands. */
export function folderSize(folder: string): number {
  return readdirSync(folder, { withFileTypes: true, recursive: true })
    .filter((entry) => entry.isFile())
    .reduce((sum, entry) => sum + statSync(join(entry.parentPath, entry.name)).size, 0);
}
