import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { BackupInfo } from '../../../shared/settings/backup';
import { compareText } from '../../../shared/values/compareText';
import { type BackupManifest, readManifest } from './backupManifest';

export const DATABASE = 'kestrune.db';
export const SCREENSHOTS = 'screenshots';
/** Ends the name of a backup that is still being made. */
export const PARTIAL = '.partial';

export type StoredBackup = BackupManifest & { name: string; folder: string };

/** The backups in a folder, newest first. */
export function readBackups(backupFolder: string): StoredBackup[] {
  if (!existsSync(backupFolder)) return [];
  return readdirSync(backupFolder, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && !entry.name.endsWith(PARTIAL))
    .flatMap(({ name }) => {
      const folder = join(backupFolder, name);
      const manifest = readManifest(folder);
      return manifest !== null && existsSync(join(folder, DATABASE)) ? [{ ...manifest, name, folder }] : [];
    })
    .toSorted((a, b) => compareText(b.createdAt, a.createdAt));
}

/** The backups as the page lists them, newest first. */
export function listBackups(backupFolder: string): BackupInfo[] {
  return readBackups(backupFolder).map(backupInfo);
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
