import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { type BackupInfo, type BackupKind, isBackupKind, isSafetyCopy } from '../../../shared/settings/backup';
import { isRecord, isWholeNumber } from '../../../shared/values/checks';
import { screenshotFiles } from '../../sierra/screenshots/screenshotFiles';
import { type Journal, SCHEMA_VERSION } from '../../store/database';

const DATABASE = 'kestrune.db';
const MANIFEST = 'backup.json';
const SCREENSHOTS = 'screenshots';

export type BackupManifest = {
  app: 'Kestrune';
  kind: BackupKind;
  createdAt: string;
  schemaVersion: number;
  trades: number;
};

export type BackupOptions = {
  backupFolder: string;
  kind: BackupKind;
  screenshotsFolder: string;
  moment?: Date;
};

/** Copies the journal and its screenshot files into a new dated folder. */
export function createBackup(journal: Journal, options: BackupOptions): BackupInfo {
  const { backupFolder, kind, screenshotsFolder, moment = new Date() } = options;
  mkdirSync(backupFolder, { recursive: true });
  const name = freeName(backupFolder, backupFolderName(moment, kind));
  const target = join(backupFolder, name);
  // Under its own name only once it is complete, so that a half-made backup is never taken for one.
  const partial = `${target}.partial`;
  rmSync(partial, { recursive: true, force: true });
  mkdirSync(partial);
  try {
    journal.prepare('VACUUM INTO ?').run(join(partial, DATABASE));
    copyScreenshots(screenshotsFolder, join(partial, SCREENSHOTS));
    const trades = journal.prepare('SELECT count(*) FROM trades WHERE deleted_at IS NULL').pluck().get();
    const manifest: BackupManifest = {
      app: 'Kestrune',
      kind,
      createdAt: moment.toISOString(),
      schemaVersion: SCHEMA_VERSION,
      trades: Number(trades),
    };
    writeFileSync(join(partial, MANIFEST), JSON.stringify(manifest, null, 2));
    renameSync(partial, target);
    return backupInfo(name, target, manifest);
  } catch (error) {
    rmSync(partial, { recursive: true, force: true });
    throw error;
  }
}

/** "Kestrune 2024-11-05 09-30-12", in local time, with what a safety copy was made before. */
export function backupFolderName(moment: Date, kind: BackupKind): string {
  const two = (part: number) => String(part).padStart(2, '0');
  const day = [moment.getFullYear(), two(moment.getMonth() + 1), two(moment.getDate())].join('-');
  const time = [moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(two).join('-');
  const suffix = isSafetyCopy(kind) ? ` ${kind.replace('-', ' ')}` : '';
  return `Kestrune ${day} ${time}${suffix}`;
}

export function readManifest(folder: string): BackupManifest | null {
  let stored: unknown;
  try {
    stored = JSON.parse(readFileSync(join(folder, MANIFEST), 'utf8'));
  } catch {
    return null;
  }
  if (!isRecord(stored) || stored.app !== 'Kestrune') return null;
  const { kind, createdAt, schemaVersion, trades } = stored;
  if (!isBackupKind(kind) || typeof createdAt !== 'string') return null;
  if (!isWholeNumber(schemaVersion) || !isWholeNumber(trades)) return null;
  return { app: 'Kestrune', kind, createdAt, schemaVersion, trades };
}

/** The backups in a folder, newest first. */
export function listBackups(backupFolder: string): BackupInfo[] {
  if (!existsSync(backupFolder)) return [];
  return readdirSync(backupFolder, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && !entry.name.endsWith('.partial'))
    .flatMap(({ name }) => {
      const folder = join(backupFolder, name);
      const manifest = readManifest(folder);
      return manifest !== null && existsSync(join(folder, DATABASE)) ? [backupInfo(name, folder, manifest)] : [];
    })
    .toSorted((a, b) => (a.createdAt < b.createdAt ? 1 : a.createdAt > b.createdAt ? -1 : 0));
}

export function holdsScreenshots(backupFolder: string, name: string): boolean {
  return existsSync(join(backupFolder, name, SCREENSHOTS));
}

/** Keeps the newest regular backups and the newest safety copies, so many of each; those `spared` stay in any case. */
export function pruneBackups(backupFolder: string, keep: number, spared: readonly (string | undefined)[] = []): void {
  const backups = listBackups(backupFolder);
  const groups = [backups.filter(({ kind }) => isSafetyCopy(kind)), backups.filter(({ kind }) => !isSafetyCopy(kind))];
  for (const { name } of groups.flatMap((group) => group.slice(keep))) {
    if (!spared.includes(name)) rmSync(join(backupFolder, name), { recursive: true, force: true });
  }
}

function freeName(folder: string, name: string): string {
  let free = name;
  for (let number = 2; existsSync(join(folder, free)); number += 1) free = `${name} (${number})`;
  return free;
}

function copyScreenshots(from: string, to: string): void {
  const names = screenshotFiles(from);
  if (names.length === 0) return;
  mkdirSync(to);
  for (const name of names) cpSync(join(from, name), join(to, name), { preserveTimestamps: true });
}

function backupInfo(name: string, folder: string, manifest: BackupManifest): BackupInfo {
  const { kind, createdAt, trades, schemaVersion } = manifest;
  return { name, kind, createdAt, trades, schemaVersion, sizeBytes: folderSize(folder) };
}

function folderSize(folder: string): number {
  return readdirSync(folder, { withFileTypes: true, recursive: true })
    .filter((entry) => entry.isFile())
    .reduce((sum, entry) => sum + statSync(join(entry.parentPath, entry.name)).size, 0);
}
