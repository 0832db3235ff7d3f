import { readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SCHEMA_VERSION } from '../../store/database';
import { getBackupSettings, getDashboardNotes, setDashboardNotes } from '../../store/settings';
import { openJournal } from '../openJournal';
import { changeBackupSettings } from './ownBackups';
import { lastPutAside } from './putAside';
import { closeTestPlace, openTestPlace, type TestPlace } from './testPlace';

vi.mock('node:fs', async (load) => {
  const fs = await load<typeof import('node:fs')>();
  return { ...fs, renameSync: vi.fn(fs.renameSync) };
});

let test: TestPlace;
let database = '';
beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  test = await openTestPlace();
  database = join(test.place.folders.data, 'kestrune.db');
  setDashboardNotes(test.place.journal, 'years of notes');
});
afterEach(async () => {
  vi.restoreAllMocks();
  await closeTestPlace(test);
});

const journalFiles = () => {
  const { data } = test.place.folders;
  const names = readdirSync(data).filter((name) => name.startsWith('kestrune.db'));
  return Object.fromEntries(names.map((name) => [name, readFileSync(join(data, name)).toString('latin1')]));
};

function reopen(): string {
  test.opened = openJournal(test.place.folders);
  return getDashboardNotes(test.opened.journal);
}

const withoutTables = (journal: Buffer) => journal.fill(7, 100, 4096);
const DAMAGES = [
  { name: 'emptied', damage: () => Buffer.alloc(0), isTold: false },
  { name: 'filled with zeros by a power cut', damage: (journal: Buffer) => journal.fill(0), isTold: true },
  { name: 'without its tables', damage: withoutTables, isTold: true },
];

it.each(DAMAGES)('keeps a journal that was $name beside a new one', ({ damage, isTold }) => {
  test.opened.close();
  const left = damage(readFileSync(database));
  for (const kept of ['kestrune.db.damaged', 'kestrune.db.damaged-2']) {
    writeFileSync(database, left);
    writeFileSync(`${database}.before-upgrade`, 'as it was');
    expect(reopen()).toBe('');
    test.opened.close();
    expect(journalFiles()).toMatchObject({
      [kept]: left.toString('latin1'),
      [`${kept}.before-upgrade`]: 'as it was',
    });
    expect(lastPutAside(database)?.name).toBe(isTold ? kept : undefined);
  }
  expect(reopen()).toBe('');
});

it.each(DAMAGES)('waits for another program that holds a journal that was $name', ({ damage }) => {
  test.opened.close();
  writeFileSync(database, damage(readFileSync(database)));
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  for (let second = 1; second < 9; second += 1) {
    vi.mocked(renameSync).mockImplementationOnce(() => {
      now += 1000;
      throw Object.assign(new Error('resource busy or locked'), { code: 'EBUSY' });
    });
  }
  expect(reopen()).toBe('');
});

it.each([1, 2, 3, 4])('loses nothing when it is ended before step %i of putting a journal aside', (step) => {
  test.opened.close();
  writeFileSync(database, '');
  for (const companion of ['-wal', '-shm', '.before-upgrade']) writeFileSync(database + companion, companion);
  let steps = 0;
  const move = vi.mocked(renameSync).getMockImplementation();
  vi.mocked(renameSync).mockImplementation((from, to) => {
    steps += 1;
    if (steps === step) throw new Error('ended');
    move?.(from, to);
  });
  expect(reopen).toThrow();
  expect(steps).toBe(step);
  expect(reopen()).toBe('');
  test.opened.close();
  expect(journalFiles()).toMatchObject({
    'kestrune.db.damaged': '',
    'kestrune.db.damaged-wal': '-wal',
    'kestrune.db.damaged-shm': '-shm',
    'kestrune.db.damaged.before-upgrade': '.before-upgrade',
  });
  reopen();
});

it.each([SCHEMA_VERSION - 1, SCHEMA_VERSION + 1])(
  'leaves a damaged journal of version %i to the release that wrote it',
  (version) => {
    test.opened.close();
    const journal = new BetterSqlite3(database);
    journal.pragma(`user_version = ${version}`);
    journal.close();
    writeFileSync(database, withoutTables(readFileSync(database)));
    expect(reopen).toThrow('It is damaged');
    expect(Object.keys(journalFiles()).filter((name) => name.includes('.damaged'))).toEqual([]);
  },
);

it('goes on with a journal that only seemed damaged, since its drive failed for a moment', () => {
  test.opened.close();
  vi.spyOn(BetterSqlite3.prototype, 'exec').mockImplementationOnce(() => {
    throw new BetterSqlite3.SqliteError('database disk image is malformed', 'SQLITE_CORRUPT');
  });
  expect(reopen()).toBe('years of notes');
  expect(Object.keys(journalFiles()).filter((name) => name.includes('.damaged'))).toEqual([]);
});

it('hands the trader’s own backup folder on to the journal that takes the place of a lost one', () => {
  const folder = join(test.root, 'Drive');
  changeBackupSettings(test.place, { autoDaily: true, folder, keep: 5 });
  test.opened.close();
  rmSync(database);
  reopen();
  expect(getBackupSettings(test.opened.journal).folder).toBe(folder);

  changeBackupSettings({ ...test.place, journal: test.opened.journal }, { autoDaily: true, folder: null, keep: 5 });
  test.opened.close();
  rmSync(database);
  reopen();
  expect(getBackupSettings(test.opened.journal).folder).toBeNull();
});
