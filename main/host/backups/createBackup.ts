import { existsSync, mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { type BackupKind, isSafetyCopy } from '../../../shared/settings/backup';
import { DAY_MS } from '../../../shared/time/days';
import { discardFile } from '../../platform/fileSteps';
import { type Journal, SCHEMA_VERSION } from '../../store/database';
import { getJournalId, setJournalId } from '../../store/settings';
import { DATABASE, folderSize, giveName, PARTIAL, SCREENSHOTS, type StoredBackup } from './backupFolder';
import { type BackupManifest, MANIFEST } from './backupManifest';
import { copyDatabaseFiles, copyScreenshots } from './journalFiles';

type BackupOptions = {
  backupFolder: string;
  kind: BackupKind;
  screenshotsFolder: string;
  moment?: Date;
};

/** Copies the journal and its screenshot files into a new dated folder. */
export function createBackup(journal: Journal, options: BackupOptions): StoredBackup {
  const { backupFolder, kind, screenshotsFolder, moment = new Date() } = options;
  mkdirSync(backupFolder, { recursive: true, mode: OWNER_ONLY });
  removeLeftovers(backupFolder, moment);
  const name = freeName(backupFolder, backupFolderName(moment, kind));
  const folder = join(backupFolder, name + PARTIAL);
  mkdirSync(folder, { mode: OWNER_ONLY });
  try {
    const copied = copyJournal(journal, join(folder, DATABASE), kind);
    copyScreenshots(screenshotsFolder, join(folder, SCREENSHOTS));
    const manifest: BackupManifest = {
      app: 'Kestrune',
      kind,
      createdAt: moment.toISOString(),
      schemaVersion: SCHEMA_VERSION,
      ...copied,
      sizeBytes: folderSize(folder),
    };
    // Written last: with it the backup is finished, whatever its folder is called.
    writeFileSync(join(folder, MANIFEST), JSON.stringify(manifest, null, 2));
    return giveName({ ...manifest, name, folder });
  } catch (error) {
    discardFile(folder);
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

/** What backups were cut off in the middle, by a power cut say. Today's may be another PC's that is under way. */
function removeLeftovers(backupFolder: string, now: Date): void {
  const yesterday = backupFolderName(new Date(now.getTime() - DAY_MS), 'daily');
  for (const name of readdirSync(backupFolder)) {
    if (!/^Kestrune \d{4}-/.test(name) || !name.endsWith(PARTIAL) || name > yesterday) continue;
    const folder = join(backupFolder, name);
    if (!existsSync(join(folder, MANIFEST))) discardFile(folder);
  }
}

function freeName(folder: string, name: string): string {
  const isTaken = (candidate: string) =>
    [candidate, candidate + PARTIAL].some((entry) => existsSync(join(folder, entry)));
  let free = name;
  for (let number = 2; isTaken(free); number += 1) free = `${name} (${number})`;
  return free;
}

function copyJournal(journal: Journal, to: string, kind: BackupKind): Pick<BackupManifest, 'trades' | 'journal'> {
  try {
    journal.prepare('VACUUM INTO ?').run(to);
    forgetId(to);
    const trades = journal.prepare('SELECT count(*) FROM trades WHERE deleted_at IS NULL').pluck().get();
    return { trades: Number(trades), journal: getJournalId(journal) };
  } catch (error) {
    // A damaged journal can't be read, but what is left of it is kept before another takes its place.
    if (kind !== 'before-restore') throw error;
    copyDatabaseFiles(journal.name, to);
    return { trades: 0, journal: null };
  }
}

/**
 * Put in place by hand, on another PC say, the copy becomes a journal of its own. Writing also brings the whole copy
 * safely onto the drive, which the database leaves undone when it makes one; older backups may go next.
 */
function forgetId(file: string): void {
  const copy = new BetterSqlite3(file);
  try {
    setJournalId(copy, null);
  } finally {
    copy.close();
  }
}
