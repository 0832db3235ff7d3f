import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { cp, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { BackupKind } from '../../../shared/settings/backup';
import { makeUnreadable } from '../../screenshots/testUnreadable';
import { purgeExpired } from '../../store/retention';
import { getKnownBackups, setBackupSettings, setKnownBackups } from '../../store/settings';
import { saveTestTrade } from '../../store/testJournal';
import { openJournal } from '../openJournal';
import { markStaged } from './applyStagedRestore';
import { backUp } from './backUp';
import { listBackups, readBackups } from './backupFolder';
import { backupsDone } from './backupTurn';
import { startDailyBackups } from './dailyBackups';
import { deleteBackups } from './deleteBackups';
import { stageRestore } from './stageRestore';
import { attachPicture, closeTestPlace, openTestPlace, type TestPlace } from './testPlace';

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  const { refusing } = await import('../../screenshots/testUnreadable');
  return {
    ...fs,
    cp: vi.fn(refusing(fs.cp)),
    readdir: refusing(fs.readdir),
    readFile: refusing(fs.readFile),
    rename: vi.fn(fs.rename),
  };
});

let test: TestPlace;
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 10, 1) });
  test = await openTestPlace();
});
afterEach(async () => {
  vi.useRealTimers();
  vi.mocked(cp).mockReset();
  vi.mocked(rename).mockReset();
  await closeTestPlace(test);
});

const keep = (count: number) => setBackupSettings(test.place.journal, { autoDaily: true, folder: null, keep: count });

/** Answers the name of a backup made at that moment. */
async function backUpAt(moment: Date, kind: BackupKind = 'daily'): Promise<string> {
  vi.setSystemTime(moment);
  return (await backUp(test.place, kind)).name;
}
const backUpOn = (day: number, kind?: BackupKind) => backUpAt(new Date(2024, 10, day), kind);
const namesLeft = async () => (await listBackups(test.backups)).map(({ name }) => name);

it('keeps the newest of each group and leaves other folders alone', async () => {
  mkdirSync(join(test.backups, 'Holiday pictures'), { recursive: true });
  const kinds: BackupKind[] = ['manual', 'before-change', 'daily', 'before-change'];
  for (const [hour, kind] of kinds.entries()) await backUpAt(new Date(2024, 10, 5, hour), kind);
  expect((await listBackups(test.backups)).map(({ kind }) => kind)).toEqual(['before-change', 'daily']);
  expect(existsSync(join(test.backups, 'Holiday pictures'))).toBe(true);
});

const pictures = [1, 2, 3].map((number) => `ESZ24_Sim1_20241105_093012_shot_${number}_ks0000000${number}.png`);
const attach = (name = '') => attachPicture(test.place.journal, test.pictures, name);
const picturesOf = (backup: string) => readdirSync(join(test.backups, backup, 'screenshots')).sort();

/** Lets no backup take pictures from an older one. */
function leaveNoRoom(): void {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.mocked(cp).mockImplementation(async (picture, copy) => {
    if (String(picture).startsWith(test.backups)) throw Object.assign(new Error('full'), { code: 'ENOSPC' });
    await writeFile(String(copy), await readFile(String(picture)));
  });
}

it.each([
  { name: 'the whole folder', lose: () => rmSync(test.pictures, { recursive: true }) },
  { name: 'the right to read one', lose: () => makeUnreadable(join(test.pictures, pictures[0] ?? '')) },
  { name: 'some of them', lose: () => rmSync(join(test.pictures, pictures[0] ?? '')) },
  { name: 'what some of them held', lose: () => writeFileSync(join(test.pictures, pictures[0] ?? ''), '') },
  {
    name: 'one that waits in the bin',
    lose() {
      test.place.journal.exec(`UPDATE screenshots SET deleted_at = '2024-11-05T12:00:00.000Z'`);
      rmSync(join(test.pictures, pictures[0] ?? ''));
    },
  },
])('takes the pictures from the last backup that has them after $name went, or keeps it', async ({ lose }) => {
  for (const name of pictures.slice(0, 2)) attach(name);
  const whole = await backUpOn(5);
  lose();
  mkdirSync(test.pictures, { recursive: true });
  attach(pictures[2]);
  leaveNoRoom();
  await backUpOn(6);
  const newest = await backUpOn(7);
  expect(await namesLeft()).toEqual([newest, whole]);

  vi.mocked(cp).mockReset();
  const next = await backUpOn(8);
  expect(await namesLeft()).toEqual([next]);
  expect(picturesOf(next)).toEqual(pictures);
  expect(await listBackups(test.backups)).toMatchObject([{ missingScreenshots: 0 }]);
});

it.each([
  { name: 'one picture', unreadable: pictures[0] ?? '' },
  { name: 'the folder with them', unreadable: '' },
])('keeps the last backup with a picture while $name can’t be read in it', async ({ unreadable }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  attach(pictures[0]);
  const only = await backUpOn(5);
  rmSync(join(test.pictures, pictures[0] ?? ''));
  makeUnreadable(join(test.backups, only, 'screenshots', unreadable));
  const newest = await backUpOn(6);
  expect(await namesLeft()).toEqual([newest, only]);
});

it('keeps the journal from before the first of several restores for 30 days, the others for one', async () => {
  const restoresAt = (hour: number) => backUpAt(new Date(2024, 10, 5, hour), 'before-restore');
  const first = await restoresAt(9);
  const second = await restoresAt(10);
  const third = await restoresAt(11);
  const changed = await backUpAt(new Date(2024, 10, 5, 12), 'before-change');
  expect(await namesLeft()).toEqual([changed, third, second, first]);
  const nextDay = await backUpOn(7, 'before-change');
  expect(await namesLeft()).toEqual([nextDay, first]);
  const nextMonth = await backUpOn(36, 'before-change');
  expect(await namesLeft()).toEqual([nextMonth]);
});

it('keeps the first journal of four days when one is restored twice a day, with what the latest restores took', async () => {
  const names: string[] = [];
  for (let day = 1; day <= 12; day += 1) {
    names.push(await backUpAt(new Date(2024, 10, day, 9), 'before-restore'));
    const name = `session_202411${day + 10}_shot_1_ks000000${day + 10}.png`;
    attach(name);
    names.push(await backUpAt(new Date(2024, 10, day, 16), 'before-restore'));
    test.place.journal.exec('DELETE FROM screenshots');
    rmSync(join(test.pictures, name));
  }
  const [oldest] = names;
  expect(await namesLeft()).toEqual([...names.slice(-7).reverse(), oldest]);
});

it('keeps the journal from before a restore when the clock is months ahead', async () => {
  const name = await backUpOn(5, 'before-restore');
  vi.setSystemTime(new Date(2025, 1, 5));
  purgeExpired(test.place.journal);
  await backUp(test.place, 'before-change');
  expect(await namesLeft()).toContain(name);
});

it('keeps what was photographed between two restores as long', async () => {
  await backUpAt(new Date(2024, 10, 5, 9), 'before-restore');
  attach(pictures[0]);
  const second = await backUpAt(new Date(2024, 10, 5, 16), 'before-restore');
  // What the second restore takes from the journal.
  test.place.journal.exec('DELETE FROM screenshots');
  rmSync(join(test.pictures, pictures[0] ?? ''));
  await backUpOn(7, 'before-change');
  expect(await namesLeft()).toContain(second);
  await backUpOn(36, 'before-change');
  expect(await namesLeft()).not.toContain(second);
});

it('keeps the pictures that the journal from before a restore went without', async () => {
  attach(pictures[0]);
  const whole = await backUpOn(5, 'before-change');
  rmSync(test.pictures, { recursive: true });
  leaveNoRoom();
  const safetyCopy = await backUpOn(6, 'before-restore');
  // The restored journal is from before the picture.
  test.place.journal.exec('DELETE FROM screenshots');
  const changed = await backUpOn(7, 'before-change');
  expect(await namesLeft()).toEqual([changed, safetyCopy, whole]);
  const nextMonth = await backUpOn(37, 'before-change');
  expect(await namesLeft()).toEqual([nextMonth]);
});

const withoutId = (manifest: string) =>
  writeFileSync(manifest, readFileSync(manifest, 'utf8').replace(/"journal": ".*"/, '"journal": null'));
it.each([
  { name: 'lost', lose: (database: string) => rmSync(database) },
  { name: 'emptied by a power cut', lose: (database: string) => writeFileSync(database, '') },
  {
    name: 'emptied, from before journals had ids',
    lose(database: string, manifest: string) {
      writeFileSync(database, '');
      withoutId(manifest);
    },
  },
])('keeps the last backup of a journal that was $name', async ({ lose }) => {
  const { folders } = test.place;
  saveTestTrade(test.place.journal);
  const name = await backUpOn(5);
  test.opened.close();
  lose(join(folders.data, 'kestrune.db'), join(test.backups, name, 'backup.json'));
  test.opened = openJournal(folders);
  test.place = { folders, journal: test.opened.journal };
  for (const day of [6, 7]) {
    for (let count = 0; count < 3; count += 1) saveTestTrade(test.place.journal);
    await backUpOn(day);
  }
  expect(await namesLeft()).toEqual(['Kestrune 2024-11-07 00-00-00', name]);
});

describe('an older state of the journal, which a system image brought back', () => {
  let data = '';
  let image = '';
  beforeEach(async () => {
    data = test.place.folders.data;
    image = join(test.root, 'image');
    await backUpOn(1);
    test.opened.close();
    cpSync(data, image, { recursive: true });
    reopen();
  });
  function reopen(): void {
    test.opened = openJournal(test.place.folders);
    test.place = { ...test.place, journal: test.opened.journal };
  }
  function bringImageBack(): void {
    test.opened.close();
    rmSync(data, { recursive: true });
    cpSync(image, data, { recursive: true });
    reopen();
  }
  /** Answers the name of the safety copy. */
  async function restoreNow(name: string): Promise<string> {
    const safetyCopy = await backUp(test.place, 'before-restore');
    await stageRestore(test.place, name);
    markStaged(data, name);
    test.opened.swap();
    return safetyCopy.name;
  }

  it('keeps the later one’s backups, and only one of its own', async () => {
    const later = [await backUpOn(20), await backUpOn(21, 'before-change')];
    bringImageBack();
    await backUpOn(22);
    const changed = await backUpOn(23, 'before-change');
    const own = await backUpOn(24);
    expect(await namesLeft()).toEqual([own, changed, ...later.reverse()]);
  });

  it('gets its own daily backup on the day of the later one’s', async () => {
    const later = await backUpOn(20);
    bringImageBack();
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'] });
    vi.setSystemTime(new Date(2024, 10, 20, 1));
    const stop = startDailyBackups(test.place);
    vi.advanceTimersByTime(30_000);
    stop();
    await backupsDone();
    expect(await namesLeft()).toEqual(['Kestrune 2024-11-20 01-00-30', later]);
  });

  it('takes the backups of both for its own once the later one is restored', async () => {
    const later = await backUpOn(20);
    bringImageBack();
    await backUpOn(21);
    const safetyCopy = await restoreNow(later);
    const next = await backUpOn(22);
    expect(await namesLeft()).toEqual([next, safetyCopy]);
  });

  it('removes old copies from before a restore and of earlier releases, which no state knows', async () => {
    await restoreNow(await backUpOn(2));
    const manifest = join(test.backups, await backUpOn(3), 'backup.json');
    writeFileSync(manifest, readFileSync(manifest, 'utf8').replace(/"id": ".*"/, '"id": null'));
    bringImageBack();
    const changed = await backUpOn(50, 'before-change');
    const next = await backUpOn(51);
    expect(await namesLeft()).toEqual([next, changed]);
  });
});

it('knows its backups after years with another folder, and forgets what is long gone', async () => {
  const { journal } = test.place;
  await backUpOn(5);
  const ids = Array.from({ length: 3000 }, (_, count) => `gone ${count}`);
  const others = (count: number) => [...ids.slice(0, count), ...getKnownBackups(journal), ...ids.slice(count)];
  setKnownBackups(journal, others(900));
  const settings = { autoDaily: true, keep: 1 };
  setBackupSettings(journal, { ...settings, folder: join(test.root, 'Elsewhere') });
  await backUpOn(6);
  expect(getKnownBackups(journal).length).toBeLessThan(1100);
  setBackupSettings(journal, { ...settings, folder: null });
  const next = await backUpOn(7);
  expect(await namesLeft()).toEqual([next]);
});

it('makes a backup without an id when there is no room to note one, and removes it as ever', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { journal } = test.place;
  setKnownBackups(
    journal,
    Array.from({ length: 999 }, (_, count) => `on another drive ${count}`),
  );
  journal.exec('VACUUM');
  const room = journal.pragma('max_page_count', { simple: true });
  // No fewer than there are.
  journal.pragma('max_page_count = 1');
  await backUpOn(5);
  expect(await readBackups(test.backups)).toMatchObject([{ id: null }]);
  journal.pragma(`max_page_count = ${room}`);
  const next = await backUpOn(6);
  expect(await namesLeft()).toEqual([next]);
});

it('never removes the backup just made, nor keeps one for a date that is still to come', async () => {
  const backUpIn = (year: number) => backUpAt(new Date(year, 10, 5));
  keep(2);
  const names = [await backUpIn(2031), await backUpIn(2024), await backUpIn(2023)];
  expect(await namesLeft()).toEqual([names[0], names[2]]);
  expect(await backUpIn(2025)).toBe((await namesLeft())[0]);
});

it('names a finished backup later whose folder is held; older ones wait for that', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  keep(2);
  const older = [await backUpOn(5), await backUpOn(6)];
  keep(1);
  vi.mocked(rename).mockImplementation(async () => {
    throw new Error('uploading');
  });
  const name = await backUpOn(7);
  expect(readdirSync(test.backups)).toEqual([...older, `${name}.partial`]);
  expect((await namesLeft())[0]).toBe(name);

  vi.mocked(rename).mockReset();
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'] });
  const stop = startDailyBackups(test.place);
  vi.advanceTimersByTime(30_000);
  stop();
  await backupsDone();
  expect(readdirSync(test.backups)).toEqual([name]);
});

it('goes on when an old one can’t be deleted', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const name = await backUpOn(5);
  const [last] = await readBackups(test.backups);
  if (last === undefined) throw new Error('No backup was made');
  // No system takes such a path.
  await deleteBackups([{ ...last, name: 'stuck', folder: '\0' }, last]);
  expect(existsSync(join(test.backups, name))).toBe(false);
});

it('waits for old ones that are held together, not one after another', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const last = await backUp(test.place, 'daily');
  const held = ['1', '2', '3'].map((name) => ({ ...last, name, folder: join(test.backups, name) }));
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] });
  vi.mocked(rename).mockRejectedValue(Object.assign(new Error('uploading'), { code: 'EBUSY' }));
  const done = vi.fn();
  void deleteBackups(held).then(done);
  await vi.advanceTimersByTimeAsync(3000);
  expect(done).toHaveBeenCalled();
});
