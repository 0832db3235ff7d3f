/*
 * Checks what `findLostJournal` answers once a journal with trades has been lost, on real files in
 * a place opened anew for each test. The tests save a trade, make backups on chosen days,
 * overwrite the database and then ask. All helpers share `test`, whose `place` is replaced with
 * each loss, so it has to be read again afterwards rather than held.
 */
import { writeFileSync } from 'node:fs';
import { rename } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { BackupKind } from '../../../shared/settings/backup';
import { SCHEMA_VERSION } from '../../store/database';
import { saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { openJournal } from '../openJournal';
import { createBackup } from './createBackup';
import { findLostJournal } from './lostJournal';
import { changeBackupSettings } from './ownBackups';
import { BackupError, stageRestore } from './stageRestore';
import { closeTestPlace, openTestPlace, type TestPlace } from './testPlace';

let test: TestPlace;
beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  test = await openTestPlace();
});
afterEach(async () => {
  vi.restoreAllMocks();
  await closeTestPlace(test);
});

function makeBackup(kind: BackupKind, day: string) {
  const { place, backups, pictures } = test;
  const moment = new Date(`${day}T12:00:00`);
  return createBackup(place.journal, { backupFolder: backups, kind, screenshotsFolder: pictures, moment });
}

/** The journal is emptied while the program doesn't run. */
function loseJournal(content = ''): void {
  // Closed before the file is overwritten, so that the old connection can't write to it any more.
  // `place` would otherwise go on holding the closed journal.
  test.opened.close();
  writeFileSync(join(test.place.folders.data, 'kestrune.db'), content);
  test.opened = openJournal(test.place.folders);
  test.place = { ...test.place, journal: test.opened.journal };
}

const find = () => findLostJournal(test.place);

it('offers the newest backup with trades that can be restored, and none to a journal that has trades', async () => {
  await makeBackup('daily', '2024-11-01');
  const trade = saveTestTrade(test.place.journal);
  const older = await makeBackup('before-change', '2024-11-02');
  const newer = await makeBackup('manual', '2024-11-03');
  await makeBackup('before-restore', '2024-11-04');
  // Newer than the manual one, but its schema is one version beyond what this program can restore.
  const { folder, name: _, ...manifest } = await makeBackup('daily', '2024-11-05');
  writeFileSync(join(folder, 'backup.json'), JSON.stringify({ ...manifest, schemaVersion: SCHEMA_VERSION + 1 }));
  expect(await find()).toBeNull();
  deleteTrades(test.place.journal, [trade]);
  // The deleted trade still keeps the journal from counting as lost, yet this backup doesn't count
  // it among its trades.
  await makeBackup('daily', '2024-11-06');
  expect(await find()).toBeNull();

  loseJournal();
  // Newest first, 6 November has no trades, 5 November is too new a schema and 4 November is a
  // `before-restore`, which leaves 3 November.
  expect(await find()).toMatchObject({ backup: { name: newer.name, trades: 1 }, found: true, keptAs: null });

  // The manifest still tells of one trade, so only the known damage rules this backup out.
  writeFileSync(join(newer.folder, 'kestrune.db'), 'no database');
  await expect(stageRestore(test.place, newer.name)).rejects.toThrow(BackupError);
  expect(await find()).toMatchObject({ backup: { name: older.name } });
});

it('says where a damaged journal is kept, until a later one was lost', async () => {
  saveTestTrade(test.place.journal);
  await makeBackup('daily', '2024-11-01');
  loseJournal('no database');
  expect(await find()).toMatchObject({ keptAs: 'kestrune.db.damaged' });
  saveTestTrade(test.place.journal);
  // Dated after the damaged file was put aside, whenever the test runs, so that file no longer
  // belongs to the last loss.
  await makeBackup('daily', '2124-11-01');
  loseJournal();
  expect(await find()).toMatchObject({ keptAs: null });
});

it('tells that the drive with the trader’s own backup folder is away, and finds its backups when it is back', async () => {
  saveTestTrade(test.place.journal);
  const { name } = await makeBackup('daily', '2024-11-01');
  const drive = join(test.root, 'Drive');
  // Nothing exists at this path yet. The choice is also noted beside the journal, where it
  // outlasts the loss.
  changeBackupSettings(test.place, { autoDaily: true, folder: drive, keep: 1 });
  loseJournal();
  expect(await find()).toMatchObject({ backup: null, found: false });
  await rename(test.backups, drive);
  expect(await find()).toMatchObject({ backup: { name }, found: true });
});
