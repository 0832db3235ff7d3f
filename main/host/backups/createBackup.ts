import { cpSync, existsSync, mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type BackupInfo, type BackupKind, isSafetyCopy } from '../../../shared/settings/backup';
import { discardFile, moveFile } from '../../platform/fileSteps';
import { screenshotFiles } from '../../screenshots/screenshotFiles';
import { type Journal, SCHEMA_VERSION } from '../../store/database';
import { getJournalId } from '../../store/settings';
import { backupInfo, DATABASE, folderSize, PARTIAL, SCREENSHOTS } from './backupFolder';
import { type BackupManifest, MANIFEST } from './backupManifest';
import { copyDatabaseFiles } from './databaseFiles';

type BackupOptions = {
  backupFolder: string;
  kind: BackupKind;
  screenshotsFolder: string;
  moment?: Date;
};

/** Copies the journal and its screenshot files into a new dated folder. */
export function createBackup(journal: Journal, options: BackupOptions): BackupInfo {
  const { backupFolder, kind, screenshotsFolder, moment = new Date() } = options;
  mkdirSync(backupFolder, { recursive: true, mode: OWNER_ONLY });
  removeLeftovers(backupFolder);
  const name = freeName(backupFolder, backupFolderName(moment, kind));
  const folder = join(backupFolder, name);
  // Under its own name only once it is complete, so that a half-made backup is never taken for one.
  const partial = folder + PARTIAL;
  mkdirSync(partial, { mode: OWNER_ONLY });
  try {
    const copied = copyJournal(journal, join(partial, DATABASE), kind);
    copyScreenshots(screenshotsFolder, join(partial, SCREENSHOTS));
    const manifest: BackupManifest = {
      app: 'Kestrune',
      kind,
      createdAt: moment.toISOString(),
      schemaVersion: SCHEMA_VERSION,
      ...copied,
      sizeBytes: folderSize(partial),
    };
    writeFileSync(join(partial, MANIFEST), JSON.stringify(manifest, null, 2));
    moveFile(partial, folder);
    return backupInfo({ ...manifest, name, folder });
  } catch (error) {
    discardFile(partial);
    throw error;
  }
}

const OWNER_ONLY = 0o700;

/** "Kestrune 2024-11-05 09-30-12", in local time, with what a safety copy was made before. */
export function backupFolderName(moment: Date, kind: BackupKind): string {
  const two = (part: number) => String(part).padStart(2, '0');
  const day = [moment.getFullYear(), two(moment.getMonth() + 1), two(moment.getDate())].join('-');
  const time = [moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(two).join('-');
  const suffix = isSafetyCopy(kind) ? ` ${kind.replace('-', ' ')}` : '';
  return `Kestrune ${day} ${time}${suffix}`;
}

/** What backups were cut off in the middle, by a power cut say. */
function removeLeftovers(backupFolder: string): void {
  for (const name of readdirSync(backupFolder)) {
    if (/^Kestrune \d{4}-/.test(name) && name.endsWith(PARTIAL)) discardFile(join(backupFolder, name));
  }
}

function freeName(folder: string, name: string): string {
  let free = name;
  for (let number = 2; existsSync(join(folder, free)); number += 1) free = `${name} (${number})`;
  return free;
}

function copyJournal(journal: Journal, to: string, kind: BackupKind): Pick<BackupManifest, 'trades' | 'journal'> {
  try {
    journal.prepare('VACUUM INTO ?').run(to);
    const trades = journal.prepare('SELECT count(*) FROM trades WHERE deleted_at IS NULL').pluck().get();
    return { trades: Number(trades), journal: getJournalId(journal) };
  } catch (error) {
    // A damaged journal can't be read, but what is left of it is kept before another takes its place.
    if (kind !== 'before-restore') throw error;
    copyDatabaseFiles(journal.name, to);
    return { trades: 0, journal: null };
  }
}

function copyScreenshots(from: string, to: string): void {
  const names = screenshotFiles(from);
  if (names.length === 0) return;
  mkdirSync(to);
  for (const name of names) cpSync(join(from, name), join(to, name), { preserveTimestamps: true });
}
