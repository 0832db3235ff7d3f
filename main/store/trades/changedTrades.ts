import type { Journal } from '../database';
import { journalState } from '../journalState';
import { inTransaction } from '../transaction';
import { excursionDefault } from './trades';

type Row = 'old' | 'new';

/** Every table that a trade is read from, with the ids of the trades that show a row of it. */
const SHOWN_ROWS: readonly { table: string; columns?: string; tradesOf: (row: Row) => string }[] = [
  { table: 'trades', tradesOf: (row) => `SELECT ${row}.id AS trade` },
  { table: 'trade_tags', tradesOf: (row) => `SELECT ${row}.trade_id AS trade` },
  { table: 'trade_values', tradesOf: (row) => `SELECT ${row}.trade_id AS trade` },
  { table: 'screenshots', tradesOf: (row) => `SELECT ${row}.trade_id AS trade` },
  // An item may be on half of all trades, which don't show its name or place.
  {
    table: 'tags',
    columns: 'id, group_id, deleted_at',
    tradesOf: (row) => `SELECT trade_id AS trade FROM trade_tags WHERE tag_id = ${row}.id`,
  },
  {
    table: 'tag_groups',
    columns: 'id, deleted_at',
    tradesOf: (row) =>
      `SELECT trade_id AS trade FROM trade_tags JOIN tags ON tags.id = tag_id WHERE group_id = ${row}.id`,
  },
  {
    table: 'accounts',
    columns: 'name, display_name, is_sim',
    tradesOf: (row) => `SELECT id AS trade FROM trades WHERE account = ${row}.name`,
  },
];

type ChangedTrades = {
  /** Names this moment, to ask with the next time. */
  mark: string;
  /** The trades that changed, came or went since then; null when that isn't known, and any may have. */
  ids: number[] | null;
};

/** The journal begins to note them at the first question: no mark is older than that. */
export function changedTrades(journal: Journal, since: string): ChangedTrades {
  if (!isNoting(journal)) inTransaction(journal, () => noteChangedTrades(journal));
  const mark = `${journalState(journal)} ${excursionDefault(journal)}`;
  const [connection, , version, source] = mark.split(' ');
  const [connectionThen, changeThen, versionThen, sourceThen] = since.split(' ');
  // What other programs write is not noted, nor is the setting that shows in every trade.
  if (connection !== connectionThen || version !== versionThen || source !== sourceThen) return { mark, ids: null };
  const ids = journal
    .prepare<[number], number>('SELECT id FROM changed_trades WHERE change >= ?')
    .pluck()
    .all(Number(changeThen));
  return { mark, ids };
}

function isNoting(journal: Journal): boolean {
  return journal.prepare("SELECT 1 FROM sqlite_temp_schema WHERE name = 'changed_trades'").get() !== undefined;
}

/**
 * Has the journal note by itself which trades change, come or go, whoever changes them. The notes and what makes them
 * belong to the connection: the file holds neither.
 */
function noteChangedTrades(journal: Journal): void {
  journal.exec('CREATE TEMP TABLE changed_trades (id INTEGER PRIMARY KEY, change INTEGER NOT NULL)');
  for (const { table, columns, tradesOf } of SHOWN_ROWS) {
    const note = (row: Row) => `INSERT INTO changed_trades
      SELECT trade, total_changes() FROM (${tradesOf(row)}) WHERE trade IS NOT NULL
      ON CONFLICT (id) DO UPDATE SET change = excluded.change;`;
    journal.exec(`
      CREATE TEMP TRIGGER ${table}_row_added AFTER INSERT ON ${table} BEGIN ${note('new')} END;
      CREATE TEMP TRIGGER ${table}_row_removed AFTER DELETE ON ${table} BEGIN ${note('old')} END;
      CREATE TEMP TRIGGER ${table}_row_changed AFTER UPDATE ${columns ? `OF ${columns} ` : ''}ON ${table}
        BEGIN ${note('old')} ${note('new')} END`);
  }
}
