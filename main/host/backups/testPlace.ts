import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import type { Journal } from '../../store/database';
import { addScreenshot } from '../../store/screenshots';
import { saveTestTrade } from '../../store/testJournal';
import { type OpenJournal, openJournal } from '../openJournal';
import { backupsDone } from './backupTurn';
import type { JournalPlace } from './ownBackups';

export type TestPlace = {
  root: string;
  /** The backup folder, which no backup has made yet. */
  backups: string;
  /** The screenshots folder. */
  pictures: string;
  opened: OpenJournal;
  place: JournalPlace;
};

/** A journal with folders of its own, for tests. */
export async function openTestPlace(): Promise<TestPlace> {
  const root = mkdtempSync(join(tmpdir(), 'kestrune-backups-'));
  const [data, backups] = [join(root, 'data'), join(root, 'Kestrune Backups')];
  const pictures = join(data, 'screenshots');
  mkdirSync(pictures, { recursive: true });
  loadMediaFolder(data);
  const folders = { data, backups, home: root, temp: root, downloads: root };
  const opened = openJournal(folders);
  await backupsDone();
  return { root, backups, pictures, opened, place: { journal: opened.journal, folders } };
}

export async function closeTestPlace({ root, opened }: Pick<TestPlace, 'root' | 'opened'>): Promise<void> {
  await backupsDone();
  opened.close();
  rmSync(root, { recursive: true, force: true });
}

/** Writes a picture that holds its name, and gives it to a trade of its own. */
export function attachPicture(journal: Journal, folder: string, fileName: string): void {
  writeFileSync(join(folder, fileName), fileName);
  addScreenshot(journal, { parent: { tradeId: saveTestTrade(journal) }, fileName, capturedAt: '' });
}
