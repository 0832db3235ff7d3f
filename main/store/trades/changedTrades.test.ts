/*
 * Holds changedTrades against the list itself: when a change to a stored row alters what
 * listTrades returns for a trade, that trade must be among the noted ids. The tables to try come
 * from the SQL that listTrades prepares, so a table it newly reads is tried without being named
 * here. Each change runs in a transaction that is rolled back, so all of them start from the rows
 * that beforeEach saved.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Journal } from '../database';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { changedTrades } from './changedTrades';
import { listTrades } from './trades';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
  const [first, second] = [saveTestTrade(journal), saveTestTrade(journal, { account: 'Live' })];
  journal.exec(`INSERT INTO trade_tags VALUES (${first}, 1, 2), (${second}, 4, NULL);
    INSERT INTO trade_values VALUES (${first}, 'ATR', 4);
    INSERT INTO screenshots (trade_id, file_name, captured_at, position, added_at) VALUES (${first}, 'a', '', 1, '')`);
});

/** The tables that the list is read from, and the settings. */
function readForList(): { tables: string[]; settings: unknown[] } {
  // Bound before the spy is set: the mock needs the real method and would otherwise call itself
  // without end.
  const prepare = journal.prepare.bind(journal);
  const texts: string[] = [];
  const settings: unknown[] = [];
  const spy = vi.spyOn(journal, 'prepare').mockImplementation((sql: string) => {
    const statement = prepare(sql);
    texts.push(sql);
    if (sql.includes('app_settings')) vi.spyOn(statement, 'get').mockImplementation((key) => void settings.push(key));
    return statement;
  });
  listTrades(journal);
  spy.mockRestore();
  // An underscore counts as part of a word, so the pattern for tags doesn't match inside
  // trade_tags.
  const tables = prepare<[], string>("SELECT name FROM sqlite_schema WHERE type = 'table' AND name <> 'app_settings'")
    .pluck()
    .all()
    .filter((name) => texts.some((sql) => new RegExp(`\\b${name}\\b`).test(sql)));
  return { tables, settings };
}

const shown = () => new Map(listTrades(journal).map((trade) => [trade.id, JSON.stringify(trade)]));

/** The trades that a change shows in, but that were not noted as changed. */
function missedBy(change: string): number[] {
  const before = shown();
  // Asked before BEGIN, because the first call creates the temporary table and triggers, and the
  // ROLLBACK would take them away again.
  const { mark } = changedTrades(journal, '');
  journal.exec('BEGIN');
  try {
    journal.exec(change);
    const after = shown();
    // Null means that any trade may have changed. Read as an empty list, it makes each changed
    // trade count as missed.
    const noted = changedTrades(journal, mark).ids ?? [];
    // A trade that goes is only in the first map, one that comes only in the second.
    const ids = new Set([...before.keys(), ...after.keys()]);
    return [...ids].filter((id) => before.get(id) !== after.get(id) && !noted.includes(id));
  } catch (error) {
    // The tables themselves refuse some values.
    if (error instanceof Error && 'code' in error) return [];
    throw error;
  } finally {
    journal.exec('ROLLBACK');
  }
}

it('notes a trade whichever column changes that it shows', () => {
  const { tables, settings } = readForList();
  const missed = tables.flatMap((table) => {
    const rows = journal.prepare(`SELECT * FROM ${table}`).all();
    if (rows.length === 0) return `${table} has no row in this test`;
    const columns = journal.prepare<[], string>(`SELECT name FROM pragma_table_info('${table}')`).pluck().all();
    const changes = columns.flatMap((column) =>
      ['NULL', '0', '1', '7', "'x'", "'price'", "'2030-01-01T00:00:00'"].map(
        (value) => `UPDATE ${table} SET ${column} = ${value} WHERE rowid = (SELECT min(rowid) FROM ${table})`,
      ),
    );
    return [...changes, `DELETE FROM ${table}`].filter((change) => missedBy(change).length > 0);
  });
  expect(missed).toEqual([]);
  // A setting that shows in the trades is part of the mark.
  expect(settings).toEqual(['excursions']);
});
