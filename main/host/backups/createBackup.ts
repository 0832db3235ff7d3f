import { mkdir, readdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type BackupKind, isSafetyCopy } from '../../../shared/settings/backup';
import { DAY_MS } from '../../../shared/time/days';
import { exists } from '../../platform/exists';
import { discardFolders, settleFiles } from '../../platform/fileSteps';
import { copyPictures } from '../../screenshots/copyPictures';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { wholePictures } from '../../screenshots/wholePictures';
import { copyDatabase } from '../../store/copyDatabase';
import { type Journal, SCHEMA_VERSION } from '../../store/database';
import { inThread } from '../../store/inThread';
import { namedScreenshots } from '../../store/screenshots';
import { getJournalId } from '../../store/settings';
import { DATABASE, folderSize, giveName, PARTIAL, readBackups, SCREENSHOTS, type StoredBackup } from './backupFolder';
import { type BackupManifest, MANIFEST } from './backupManifest';
import { copyDatabaseFiles } from './copyDatabaseFiles';
import { noteBackup } from './knownBackups';
import { takeFromBackups } from './takeFromBackups';

type BackupOptions = {
  backupFolder: string;
  kind: BackupKind;
  screenshotsFolder: string;
  moment?: Date;
};

/** Copies the journal and its screenshot files into a new dated folder, while the trader goes on working. */
export async function createBackup(journal: Journal, options: BackupOptions): Promise<StoredBackup> {
  const { backupFolder, kind, screenshotsFolder, moment = new Date() } = options;
  await mkdir(backupFolder, { recursive: true, mode: OWNER_ONLY });
  await removeLeftovers(backupFolder, moment);
  const name = await freeName(backupFolder, backupFolderName(moment, kind));
  const folder = join(backupFolder, name + PARTIAL);
  await mkdir(folder, { mode: OWNER_ONLY });
  try {
    // The journal from before a restore would look like later work to all but the restored one.
    const id = kind === 'before-restore' ? null : await noteBackup(journal, await readBackups(backupFolder));
    const { named, ...copied } = await copyJournal(journal, join(folder, DATABASE), kind);
    // After the journal: whatever picture it names is there by then.
    const pictures = await wholePictures(screenshotsFolder);
    const find = pictureFinder(await copyPictures(screenshotsFolder, join(folder, SCREENSHOTS), pictures));
    const missing = named.filter((name) => find(name) === undefined);
    const missingScreenshots = await takeFromBackups(journal, backupFolder, folder, missing);
    await settleFiles([join(folder, DATABASE)]);
    const manifest: BackupManifest = {
      app: 'Kestrune',
      kind,
      createdAt: moment.toISOString(),
      schemaVersion: SCHEMA_VERSION,
      ...copied,
      id,
      sizeBytes: await folderSize(folder),
      missingScreenshots,
    };
    // Written last: with it the backup is finished, whatever its folder is called.
    await writeFile(join(folder, MANIFEST), JSON.stringify(manifest, null, 2));
    await settleFiles([join(folder, MANIFEST)]);
    return await giveName({ ...manifest, name, folder });
  } catch (error) {
    await discardFolders([folder]);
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
async function removeLeftovers(backupFolder: string, now: Date): Promise<void> {
  const yesterday = backupFolderName(new Date(now.getTime() - DAY_MS), 'daily');
  const leftovers: string[] = [];
  for (const name of await readdir(backupFolder)) {
    if (!/^Kestrune \d{4}-/.test(name) || !name.endsWith(PARTIAL) || name > yesterday) continue;
    const folder = join(backupFolder, name);
    if (!(await exists(join(folder, MANIFEST)))) leftovers.push(folder);
  }
  await discardFolders(leftovers);
}

async function freeName(folder: string, name: string): Promise<string> {
  const isTaken = async (candidate: string) =>
    (await exists(join(folder, candidate))) || (await exists(join(folder, candidate + PARTIAL)));
  let free = name;
  for (let number = 2; await isTaken(free); number += 1) free = `${name} (${number})`;
  return free;
}

type CopiedJournal = Pick<BackupManifest, 'trades' | 'journal'> & {
  /** The screenshots that it names. */
  named: string[];
};

async function copyJournal(journal: Journal, to: string, kind: BackupKind): Promise<CopiedJournal> {
  try {
    const trades = await inThread(copyDatabase, journal.name, to);
    return { trades, journal: getJournalId(journal), named: namedScreenshots(journal) };
  } catch (error) {
    // A damaged journal can't be read, but what is left of it is kept before another takes its place.
    if (kind !== 'before-restore') throw error;
    copyDatabaseFiles(journal.name, to);
    return { trades: 0, journal: null, named: [] };
  }
}
