/*
 * Checks which Data folder a picked path stands for, and that a folder which returns to the list
 * is looked up afresh instead of being answered from an older look.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { setExcursionSettings } from '../store/settings';
import { openTestJournal } from '../store/testJournal';
import { dataFolderOf, foldersFound, lookForDataFolders } from './dataFolders';

it.each([
  { picked: 'C:\\SierraChart\\Data\\Kestrune\\', folder: 'C:\\SierraChart\\Data' },
  { picked: 'D:\\SC2', folder: 'D:\\SC2\\Data' },
  { picked: 'D:\\SC2\\data', folder: 'D:\\SC2\\data' },
  { picked: '/mnt/sc/', folder: '/mnt/sc/Data' },
  { picked: 'E:\\Elsewhere', folder: 'E:\\Elsewhere' },
])('$picked stands for $folder', ({ picked, folder }) => {
  // The predicate knows its folders without an ending separator, so '/mnt/sc/' fits only because
  // the path is trimmed before it is asked.
  expect(dataFolderOf(picked, (path) => path === 'D:\\SC2' || path === '/mnt/sc')).toBe(folder);
});

it('finds a folder at once that was away when it left the list', async () => {
  const drive = mkdtempSync(join(tmpdir(), 'kestrune-'));
  onTestFinished(() => rmSync(drive, { recursive: true }));
  const folder = join(drive, 'Data');
  const journal = openTestJournal();
  const list = (extraDataFolders: string[]) =>
    setExcursionSettings(journal, { source: 'import', dataFolder: null, extraDataFolders });
  list([folder]);
  await lookForDataFolders(journal);
  list([]);
  await lookForDataFolders(journal);
  mkdirSync(folder);
  list([folder]);
  // The look at the empty list dropped the stored false, so this asks the disk; with that false
  // still kept, the answer would be [].
  expect(foldersFound(journal)).toEqual([folder]);
});
