/*
 * Checks the opening of a journal on real SQLite files in a temporary data folder, where each test
 * starts from a closed journal with the note 'kept'. Covered are locks, denied access, damage, a
 * full drive, leftovers of a restore and upgrades. An upgrade stays provisional: until the journal
 * is trusted, which happens once a window has opened, `takeBackJournal` puts the older one back.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testTrade } from '../../shared/stats/testTrade';
import { DEFAULT_TRADING_DAY, entryDay } from '../../shared/time/tradingDay';
import { loadMediaFolder } from '../screenshots/mediaFolder';
import { openDatabase } from '../store/database';
import { MIGRATIONS } from '../store/migrations/migrations';
import { purgeExpired } from '../store/retention';
import { getDashboardNotes, getJournalId, setDashboardNotes, setRetention, setTradingDay } from '../store/settings';
import { saveTestTrade } from '../store/testJournal';
import { deleteTrades, listDeletedTrades } from '../store/trades/deletedTrades';
import { onceTrusted, takeBackJournal, trustJournal } from './backups/keptJournal';
import { openJournal } from './openJournal';

let data = '';
let database = '';
beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-open-'));
  database = join(data, 'kestrune.db');
  loadMediaFolder(data);
  const journal = openDatabase(database);
  setDashboardNotes(journal, 'kept');
  journal.close();
});
afterEach(() => {
  // The spies sit on shared objects such as `BetterSqlite3.prototype` and `Date`, and would reach
  // into the next test's setup.
  vi.restoreAllMocks();
  rmSync(data, { recursive: true, force: true });
});

/**
 * All folders lie in the temporary one, so removing it also clears what opening wrote there.
 */
const open = () => openJournal({ data, backups: join(data, 'backups'), home: data, temp: data, downloads: data });

/** Another program locks the journal for a moment. */
async function lockJournal(ms: number): Promise<void> {
  // The lock needs a process of its own: better-sqlite3 works synchronously, so while `open`
  // waits, a timer in this process could not fire to release it.
  const hold = `const journal = new (require('better-sqlite3'))(${JSON.stringify(database)});
    journal.exec('BEGIN EXCLUSIVE');
    console.log('held');
    setTimeout(() => journal.close(), ${ms});`;
  const holder = spawn(process.execPath, ['-e', hold], { stdio: ['ignore', 'pipe', 'inherit'] });
  // The child prints only after it has the lock, so the journal is surely held when the caller
  // goes on.
  await once(holder.stdout, 'data');
}

it('waits for another program that holds the journal for a moment, and can write it then', async () => {
  await lockJournal(300);
  const { journal, close } = open();
  setDashboardNotes(journal, 'written');
  expect(getDashboardNotes(journal)).toBe('written');
  close();
});

it("works out figures under the journal's own rules from its opening on, and opens one whose rules can't be read", () => {
  const trade = testTrade({ entryTime: '2024-11-04T19:00:00' });
  const first = openDatabase(database);
  // With days that start at 18:00, an entry at 19:00 on 4 November belongs to the 5th. Under the
  // default rules it stays on the 4th.
  setTradingDay(first, { ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 });
  first.close();
  const opened = open();
  expect(entryDay({ ...trade })).toBe('2024-11-05');

  // As after a restore whose journal another program held for too long.
  opened.journal.close();
  const restored = openDatabase(database);
  setTradingDay(restored, DEFAULT_TRADING_DAY);
  restored.close();
  // This read has to come first. The connection was closed, and `entryDay`, which is given no
  // journal, can follow the restored rules only after the file has been opened again.
  expect(getDashboardNotes(opened.journal)).toBe('kept');
  expect(entryDay({ ...trade })).toBe('2024-11-04');
  opened.close();

  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const damaged = new BetterSqlite3(database);
  // The file remains a sound database, but queries that name the column `value` fail. Opening must
  // report that and still succeed.
  damaged.exec('ALTER TABLE app_settings RENAME COLUMN value TO lost');
  damaged.close();
  open().close();
  expect(log).toHaveBeenCalledWith('Reading the trading rules failed', expect.anything());
});

it('removes nothing at once from the bin of a backup that was put in place by hand', () => {
  const journal = openDatabase(database);
  // By the clock this trade is far past its 30 days, so a purge that went by the deletion date
  // alone would remove it right after opening.
  deleteTrades(journal, [saveTestTrade(journal)], new Date('2024-06-01'));
  setRetention(journal, { enabled: true, amount: 30, unit: 'days' });
  journal.close();
  const opened = open();
  purgeExpired(opened.journal);
  expect(listDeletedTrades(opened.journal)).toHaveLength(1);
  opened.close();
});

/**
 * Called while the table of cases is built, before `beforeEach` has set `database`. The inner
 * function reads the path when the case runs.
 */
const deny = (mode: number) => () => chmodSync(database, mode);
/**
 * Makes `exec` fail on every connection, with the error that SQLite gives for a full drive, until
 * the mocks are restored.
 */
function fillDrive(): void {
  vi.spyOn(BetterSqlite3.prototype, 'exec').mockImplementation(() => {
    throw new BetterSqlite3.SqliteError('database or disk is full', 'SQLITE_FULL');
  });
}
function damageOlder(): void {
  makeOlder();
  // The first 100 bytes are SQLite's file header, which also holds `user_version`. Left whole,
  // they still show a database of the older release, while the rest of the first 4096 bytes is
  // unreadable.
  writeFileSync(database, readFileSync(database).fill(7, 100, 4096));
}
const advice = { held: 'another program is using it', damaged: 'go on from a backup' };
// Left out on Windows, where `chmod` can't take away the right to read.
it.runIf(process.platform !== 'win32').each([
  { name: 'held for writing', change: deny(0o444), says: advice.held, not: advice.damaged, exitCode: 21 },
  { name: 'held altogether', change: deny(0o000), says: advice.held, not: advice.damaged, exitCode: 21 },
  {
    name: 'damaged, and of another release',
    change: damageOlder,
    says: advice.damaged,
    not: advice.held,
    exitCode: 1,
  },
  {
    name: 'on a full drive',
    change: fillDrive,
    says: 'The drive is full. Your journal is as it was',
    not: advice.damaged,
    exitCode: 20,
  },
])('says what to do about a journal that is $name', ({ change, says, not, exitCode }) => {
  // `mkdtempSync` makes a folder for its owner alone. When root runs the tests, the opening is
  // done under another user id, which must be able to get in and write.
  chmodSync(data, 0o777);
  change();
  // Whatever the other program gets to let go has passed after the first try.
  let now = 0;
  vi.spyOn(Date, 'now').mockImplementation(() => {
    now += 60_000;
    return now;
  });
  const refusal = asOrdinaryUser(() => errorOf(open));
  expect(String(refusal)).toContain(says);
  expect(String(refusal)).not.toContain(not);
  expect(refusal).toMatchObject({ exitCode });
});

it('gives an id to each journal that has none, and keeps it from then on', () => {
  const ids = [1, 2].map(() => {
    const { journal, close } = open();
    const id = getJournalId(journal);
    close();
    return id;
  });
  // The second opening must find the id that the first one stored, not make another.
  expect(ids[0]).toMatch(/^[0-9a-f-]{36}$/);
  expect(ids[1]).toBe(ids[0]);
});

it.each([
  { name: 'beside another', hasJournal: true },
  { name: 'alone', hasJournal: false },
])('settles what a restore of an earlier release left $name', ({ hasJournal }) => {
  // Beside a journal this file is only a leftover and goes; alone it is the trader's journal and
  // takes the empty place. Neither case may leave it lying there.
  const aside = `${database}.replaced`;
  const old = openDatabase(aside);
  setDashboardNotes(old, 'moved aside');
  old.close();
  if (!hasJournal) rmSync(database);
  const { journal, close } = open();
  expect(getDashboardNotes(journal)).toBe(hasJournal ? 'kept' : 'moved aside');
  expect(existsSync(aside)).toBe(false);
  close();
});

/** A journal as the release before left it. */
function makeOlder(): void {
  rmSync(database);
  const older = new BetterSqlite3(database);
  older.pragma('journal_mode = WAL');
  // All steps but the last are run, and `user_version` is set to match, so that opening finds
  // exactly one left to do.
  for (const step of MIGRATIONS.slice(0, -1)) {
    if (typeof step === 'string') older.exec(step);
    else step(older);
  }
  older.pragma(`user_version = ${MIGRATIONS.length - 1}`);
  setDashboardNotes(older, 'before the upgrade');
  older.close();
}

/**
 * Takes in SQLite's side files and the older copy kept for an upgrade. A list of 'kestrune.db'
 * alone thus shows that nothing was left beside it.
 */
const files = () => readdirSync(data).filter((name) => name.startsWith('kestrune.db'));

/** What the release before finds when it starts next. */
function reopened() {
  // Comes before the connection, since it may exchange the file. The plain connection then reads
  // the version without migrating anything.
  takeBackJournal(database);
  const journal = new BetterSqlite3(database);
  const found = [journal.pragma('user_version', { simple: true }), getDashboardNotes(journal)];
  journal.close();
  return found;
}

it.each(['ends', 'is killed'])(
  'gives an upgraded journal back as it was when the program %s before its window opens',
  (how) => {
    makeOlder();
    const { journal, close } = open();
    setDashboardNotes(journal, 'from the upgraded one');
    // Copied while the connection is open, these are the files that a killed program would leave.
    // Writing them back after `close` undoes its tidying, so the test process needn't die.
    const left = files().map((name) => ({ name, bytes: readFileSync(join(data, name)) }));
    close();
    if (how === 'is killed') for (const { name, bytes } of left) writeFileSync(join(data, name), bytes);
    expect(reopened()).toEqual([MIGRATIONS.length - 1, 'before the upgrade']);
    expect(files()).toEqual(['kestrune.db']);
  },
);

it('gives the whole journal back when its drive failed for a moment before the upgrade', () => {
  makeOlder();
  const { serialize } = BetterSqlite3.prototype;
  // Spoils only the first copy: its length and first 4096 bytes are right, and zeros follow. The
  // real method answers later calls. The test passes only if the spoiled copy isn't what is given
  // back.
  vi.spyOn(BetterSqlite3.prototype, 'serialize').mockImplementationOnce(function (this: BetterSqlite3.Database) {
    return serialize.call(this).fill(0, 4096);
  });
  open().close();
  expect(reopened()).toEqual([MIGRATIONS.length - 1, 'before the upgrade']);
});

it('keeps an upgraded journal once a window has opened, though the older one can’t be deleted', () => {
  makeOlder();
  const { journal, close } = open();
  const kept = join(data, 'kestrune.db.before-upgrade');
  // Read before `trustJournal` deletes the file, so that it can be put back below as if the
  // deletion had failed. The trusted journal must win over it.
  const older = readFileSync(kept);
  trustJournal(journal);
  expect(existsSync(kept)).toBe(false);
  setDashboardNotes(journal, 'written in the window');
  close();
  writeFileSync(kept, older);
  expect(reopened()).toEqual([MIGRATIONS.length, 'written in the window']);
  expect(files()).toEqual(['kestrune.db']);
});

it('keeps an upgraded journal also when another program has it locked while its window opens', async () => {
  makeOlder();
  const { journal, close } = open();
  await lockJournal(1000);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const next = vi.fn();
  const started = performance.now();
  const trusted = onceTrusted(journal, next);
  // The window goes on meanwhile.
  expect(performance.now() - started).toBeLessThan(500);
  expect(next).not.toHaveBeenCalled();
  // Killed now, the program would find what the trader has done since.
  expect(files()).not.toContain('kestrune.db.before-upgrade');
  await trusted;
  expect(next).toHaveBeenCalledOnce();
  // The lock is reported once, although the work succeeds in the end.
  expect(log).toHaveBeenCalledOnce();
  setDashboardNotes(journal, 'written in the window');
  close();
  expect(reopened()).toEqual([MIGRATIONS.length, 'written in the window']);
});

/** Root may read and write every file. */
function asOrdinaryUser<Result>(work: () => Result): Result {
  // Windows has no `geteuid`; there, as for any user but root, the work runs unchanged.
  if (process.geteuid?.() !== 0) return work();
  // Changes only the effective id, so that the way back to root stays open. `work` must be
  // synchronous, because the id is restored as soon as it returns.
  process.seteuid?.(65_534);
  try {
    return work();
  } finally {
    process.seteuid?.(0);
  }
}

/**
 * Hands back the result when nothing is thrown, so an opening that wrongly succeeds fails on the
 * expected message.
 */
function errorOf(work: () => unknown): unknown {
  try {
    return work();
  } catch (error) {
    return error;
  }
}
