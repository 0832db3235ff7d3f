/*
 * Checks how a journal is opened and brought to the current schema, on real SQLite databases. The
 * upgrade tests run the first entries of MIGRATIONS on a database in memory, insert rows with the
 * columns of that version, let `migrate` run the remaining steps and read the tables back. The
 * rows have to go in before `migrate`, or the step under test has nothing to convert. The tests of
 * `openDatabase` use a file instead, in a folder that lasts for one test.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { PC_ZONE } from '../../shared/time/zoneTime';
import { type Journal, migrate, openDatabase, SCHEMA_VERSION } from './database';
import { MIGRATIONS } from './migrations/migrations';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

/** A journal as an older release left it. */
function journalOfVersion(version: number): Journal {
  const journal = new BetterSqlite3(':memory:');
  // As in `migrate`: with links enforced, a step that drops and rebuilds a table would take the
  // rows that refer to it along.
  journal.pragma('foreign_keys = OFF');
  // Version 4 stands for the steps at indexes 0 to 3, so that `migrate` goes on with index 4.
  for (const step of MIGRATIONS.slice(0, version)) {
    if (typeof step === 'string') journal.exec(step);
    else step(journal);
  }
  // `migrate` goes by this number alone. Left at 0, it would run the first steps again on tables
  // that they have already made.
  journal.pragma(`user_version = ${version}`);
  journal.pragma('foreign_keys = ON');
  return journal;
}

/**
 * One contract bought at 5000 and sold at 5001 for a profit of 50. There is no `trade_key` here,
 * so each test gives its own.
 */
const TRADE = {
  platform: 'sierra-chart',
  account: 'Sim1',
  symbol: 'ES',
  contract: 'ESU4',
  is_sim: 0,
  direction: 'long',
  entry_time: '2024-06-03T09:30:00',
  exit_time: '2024-06-03T09:35:00',
  quantity: 1,
  entry_price: 5000,
  exit_price: 5001,
  exits_json: '[]',
  gross_pnl: 50,
  commission: 0,
  max_open_profit: 0,
  max_open_loss: 0,
  note: '',
  source_file: 'trades.txt',
  imported_at: '2024-06-03T20:00:00.000Z',
};

/**
 * The keys of the row name both the columns and the bound values, so a column that is left out
 * gets its default. SQLite can't bind the names of tables and columns, which therefore go into the
 * text itself.
 */
function insert(journal: Journal, table: string, row: Record<string, string | number | null>): void {
  const columns = Object.keys(row);
  journal
    .prepare(`INSERT INTO ${table} (${columns.join(', ')}) VALUES (${columns.map((name) => `@${name}`).join(', ')})`)
    .run(row);
}

const versionOf = (journal: Journal) => journal.pragma('user_version', { simple: true });
const checksLinks = (journal: Journal) => journal.pragma('foreign_keys', { simple: true });

it('starts a new journal with the starter lists and keeps it as it is from then on', () => {
  const path = join(folder, 'kestrune.db');
  const journal = openDatabase(path);
  // Links are enforced (1) and `synchronous` is FULL (2). Both belong to the connection and not to
  // the file, so `openDatabase` has to set them each time.
  expect([versionOf(journal), checksLinks(journal), journal.pragma('synchronous', { simple: true })]).toEqual([
    SCHEMA_VERSION,
    1,
    2,
  ]);
  expect(
    journal
      .prepare(`SELECT kind || ': ' || tag_groups.name || ' (' || group_concat(tags.name, ', ') || ')'
        FROM tag_groups JOIN tags ON tags.group_id = tag_groups.id GROUP BY tag_groups.id`)
      .pluck()
      .all(),
  ).toEqual([
    'strategy: Strategies (Trend following, Reversal, Breakout)',
    'pretrade: Pre-trade checklist (Daily bias defined, Key levels marked, Risk per trade set)',
    'checklist: Session (Open, Midday, Close)',
    'checklist: Setup (Pullback, Range break)',
    'checklist: Context (Trend day, Range day)',
    'bias: Daily bias (Bullish, Bearish, Neutral)',
    'session: Preparation (Reviewed news, Marked key levels, Set daily loss limit)',
    'session: Discipline (Followed the plan, Stopped at loss limit, No revenge trades)',
    'session: Events (FOMC, CPI, NFP)',
  ]);
  // The tags go along with their groups, as the count of 0 below shows. Were the starter lists
  // filled in at every opening, they would be back by then.
  journal.exec('DELETE FROM tag_groups');
  // A version above SCHEMA_VERSION stands for a journal that a newer release has used: `migrate`
  // must return at once and leave the number as it is.
  journal.pragma(`user_version = ${SCHEMA_VERSION + 1}`);
  journal.close();

  const reopened = openDatabase(path);
  expect([versionOf(reopened), reopened.prepare('SELECT count(*) FROM tags').pluck().get()]).toEqual([
    SCHEMA_VERSION + 1,
    0,
  ]);
  // Windows doesn't delete a file that is still open, so the connection has to be closed before
  // the folder is removed.
  reopened.close();
});

it('refuses a file that is no journal', () => {
  const path = join(folder, 'kestrune.db');
  writeFileSync(path, 'not a database, whatever its name says'.repeat(10));
  expect(() => openDatabase(path)).toThrow('not a database');
});

it('reads the stops in the order notes of old trades', () => {
  const journal = journalOfVersion(3);
  insert(journal, 'trades', { ...TRADE, trade_key: 'a', note: '4990.25; Breakout', stop_price: 4995 });
  insert(journal, 'trades', { ...TRADE, trade_key: 'b', note: '5010; Breakout', entry_time: '2024-06-04T09:30:00' });
  migrate(journal);
  // The 4995 from `stop_price` becomes the override, and the note gives the imported stop of
  // 4990.25. The 5010 of the second note lies above the entry of a long at 5000 and gives no stop.
  expect(journal.prepare('SELECT stop_override, imported_stop FROM trades ORDER BY id').raw().all()).toEqual([
    [4995, 4990.25],
    [null, null],
  ]);
});

it('brings old trades their copied stops, accounts and micro labels', () => {
  const journal = journalOfVersion(4);
  insert(journal, 'trades', { ...TRADE, trade_key: 'a', imported_stop: 4990 });
  // One point of a micro is worth 5, of the full size 50.
  insert(journal, 'trades', { ...TRADE, trade_key: 'b', account: 'Live', gross_pnl: 5 });
  migrate(journal);
  // Trade b has no stop of its own and gets the 4990 of the same entry in Sim1. It made 5 on one
  // point with one contract, which makes it a micro: MES, with ES kept as the reported symbol.
  // Trade a made 50 and stays as it was.
  expect(journal.prepare('SELECT copied_stop, copied_stop_account, symbol, reported_symbol FROM trades').all()).toEqual(
    [
      { copied_stop: null, copied_stop_account: null, symbol: 'ES', reported_symbol: null },
      { copied_stop: 4990, copied_stop_account: 'Sim1', symbol: 'MES', reported_symbol: 'ES' },
    ],
  );
  expect(journal.prepare('SELECT name FROM accounts ORDER BY name').pluck().all()).toEqual(['Live', 'Sim1']);
});

it.each([
  {
    name: 'kept',
    stored: '[["C:\\\\a.txt","1:2"],["C:\\\\b.txt","3:4"]]',
    expected: [
      ['C:\\a.txt', '1:2', 1],
      ['C:\\b.txt', '3:4', 1],
    ],
  },
  { name: 'dropped where they are damaged', stored: '["x", ["C:\\\\a.txt"]', expected: [] },
])('moves the lists that the trader skipped out of the settings: $name', ({ stored, expected }) => {
  const journal = journalOfVersion(30);
  insert(journal, 'app_settings', { key: 'skippedLists', value: stored });
  migrate(journal);
  expect(journal.prepare('SELECT path, fingerprint, unwanted FROM known_lists').raw().all()).toEqual(expected);
  // The old setting goes in both cases, also when its text lacks a closing bracket and no list can
  // be read from it.
  expect(journal.prepare('SELECT count(*) FROM app_settings').pluck().get()).toBe(0);
});

it.each([
  { name: 'the one that is set', stored: '{"platformZone":"America/Chicago"}', zone: 'America/Chicago' },
  { name: "this PC's", stored: '{"platformZone":""}', zone: PC_ZONE },
])('names the time zone of the trades that the study reported: $name', ({ stored, zone }) => {
  const journal = journalOfVersion(32);
  insert(journal, 'app_settings', { key: 'tradingDay', value: stored });
  for (const source_file of ['trades.txt', 'Sierra Chart study']) {
    insert(journal, 'trades', { ...TRADE, trade_key: source_file, source_file });
  }
  const { account, symbol, direction, quantity, entry_price, entry_time } = TRADE;
  const removed = { account, symbol, direction, quantity, entry_price, entry_time, removed_at: '' };
  for (const from_study of [0, 1])
    insert(journal, 'removed_trades', { ...removed, trade_key: `${from_study}`, from_study });
  migrate(journal);
  // UNION ALL keeps equal rows, so that all four trades show; UNION would merge them into two.
  const zones = 'SELECT time_zone FROM trades UNION ALL SELECT time_zone FROM removed_trades';
  expect(journal.prepare(zones).pluck().all()).toEqual([null, zone, null, zone]);
});

it('gives old trades the values of their entries, but for those that the trader typed', () => {
  const journal = journalOfVersion(41);
  // RSI is stored as 71.2, the last value in the note under that name in any case, so it counts as
  // read from there and becomes the first one, 28.4. The ATR of 5 is neither 3 nor 4: the trader
  // typed it, and it stays.
  const note = 'RSI: 28.4; ATR: 3; rsi: 71.2; ATR: 4';
  insert(journal, 'trades', { ...TRADE, trade_key: 'a', note });
  for (const [name, value] of Object.entries({ RSI: 71.2, ATR: 5 })) {
    insert(journal, 'trade_values', { trade_id: 1, name, value });
  }
  migrate(journal);
  expect(journal.prepare('SELECT name, value FROM trade_values ORDER BY name').raw().all()).toEqual([
    ['ATR', 5],
    ['RSI', 28.4],
  ]);
});

it('gives days that had only tags a record of their own, and keeps screenshots and lists', () => {
  const journal = journalOfVersion(11);
  insert(journal, 'trades', { ...TRADE, id: 7, trade_key: 'a' });
  const shot = { id: 40, trade_id: 7, file_name: 'a.png', captured_at: '', position: 1, added_at: '' };
  insert(journal, 'screenshots', shot);
  insert(journal, 'trade_tags', { trade_id: 7, tag_id: 1 });
  insert(journal, 'sessions', { day: '2024-06-04', notes: 'Calm', updated_at: '' });
  insert(journal, 'session_tags', { day: '2024-06-04', tag_id: 15, score: 1 });
  // No session has this day: in version 11 a tag names its day by the text alone. The upgrade has
  // to make a session with empty notes for it to refer to.
  insert(journal, 'session_tags', { day: '2024-06-03', tag_id: 16 });
  migrate(journal);
  expect(
    journal
      .prepare('SELECT day, notes, tag_id, score FROM sessions JOIN session_tags ON session_id = id ORDER BY day')
      .raw()
      .all(),
  ).toEqual([
    ['2024-06-03', '', 16, null],
    ['2024-06-04', 'Calm', 15, 1],
  ]);
  expect(journal.prepare('SELECT id, trade_id FROM screenshots').raw().all()).toEqual([[40, 7]]);
  // The rebuilt tables are still the ones that others refer to.
  journal.exec('DELETE FROM tag_groups; DELETE FROM trades');
  // Deleting a group takes its tags along, and these their rows here. A link that still named a
  // table from before the rebuild would break this chain.
  expect(journal.prepare('SELECT count(*) FROM session_tags').pluck().get()).toBe(0);
  expect(journal.prepare('SELECT count(*) FROM screenshots').pluck().get()).toBe(0);
});

it('stops before a step that breaks links between tables, but not for one that was broken before', () => {
  const journal = journalOfVersion(10);
  insert(journal, 'trades', { ...TRADE, id: 7, trade_key: 'a' });
  insert(journal, 'trade_tags', { trade_id: 7, tag_id: 1 });
  journal.pragma('foreign_keys = OFF');
  // A link to a trade that doesn't exist, which only goes in while links aren't enforced. It makes
  // one broken link before the upgrade starts.
  insert(journal, 'trade_tags', { trade_id: 99, tag_id: 1 });
  // The step adds tags.
  journal.exec('CREATE TRIGGER breaks AFTER INSERT ON tags BEGIN DELETE FROM trades; END');
  // The trigger deletes trade 7 while links aren't enforced, so its tag row stays behind. Two
  // broken links are more than the one from before, and the step fails.
  expect(() => migrate(journal)).toThrow('Upgrade step 11 left broken links between tables');
  // The version number is written in the step's transaction and rolled back with it, as is the new
  // table `session_tags`. Links are enforced again even after a failure.
  expect([versionOf(journal), checksLinks(journal)]).toEqual([10, 1]);
  expect(journal.prepare(`SELECT name FROM sqlite_schema WHERE name = 'session_tags'`).get()).toBeUndefined();

  journal.exec('DROP TRIGGER breaks');
  // Trade 7 is back after the rollback, so only the link to trade 99 is broken. The count doesn't
  // grow, and the upgrade runs to its end without removing that row.
  migrate(journal);
  expect(journal.prepare('SELECT trade_id FROM trade_tags ORDER BY trade_id').pluck().all()).toEqual([7, 99]);
});
