/*
 * Builds the journal's SQLite schema from an empty file up to its latest tables, one array entry
 * for each step. Most entries are plain SQL; the functions are for steps that also have to work on
 * stored rows in code. Later steps lean on earlier ones: step 5 copies the stops that step 4 read,
 * step 18 asks for the original_json of step 17, step 30 needs the reported_symbol of step 18 and
 * the removed_trades of step 21, and step 42 corrects the trade_values of step 24. The number
 * above an entry is its place counted from 1, so step 1 has index 0.
 */
import type { Journal } from '../database';
import { fillFirstCopiedStops } from './copiedStops';
import { takeEntryValues } from './entryValues';
import { nameFeedContracts } from './feedSymbols';
import { backfillImportedStops } from './importedStops';
import { fixMicroLabels } from './microLabels';
import { keySessionsById } from './sessionRecords';
import { seedSessionLists, seedTagLists } from './starterLists';
import { nameStudyZones } from './studyZones';

/**
 * A string is SQL that needs no values from outside. A function gets the open journal, for steps
 * that bind parameters, parse texts or ask the trading rules; it has to change the tables itself
 * before it prepares statements on new columns, as SQLite checks names when it prepares.
 */
type Migration = string | ((journal: Journal) => void);

/**
 * The upgrade steps of a journal file, in order. A file remembers how many it has been through, so a step never
 * changes once released: a new schema is a new step at the end. What a step does to the tables stands in this folder,
 * as a copy where the journal does the same every day: those rules go on changing, and they may read columns that the
 * file doesn't have yet at that step. Only the trading rules of `shared/` are asked.
 */
export const MIGRATIONS: readonly Migration[] = [
  // 1
  `CREATE TABLE trades (
    id INTEGER PRIMARY KEY,
    trade_key TEXT NOT NULL UNIQUE,
    platform TEXT NOT NULL,
    account TEXT NOT NULL,
    symbol TEXT NOT NULL,
    contract TEXT NOT NULL,
    is_sim INTEGER NOT NULL,
    direction TEXT NOT NULL CHECK (direction IN ('long', 'short')),
    entry_time TEXT NOT NULL,
    exit_time TEXT NOT NULL,
    quantity REAL NOT NULL,
    entry_price REAL NOT NULL,
    exit_price REAL NOT NULL,
    exits_json TEXT NOT NULL,
    gross_pnl REAL NOT NULL,
    commission REAL NOT NULL,
    max_open_profit REAL NOT NULL,
    max_open_loss REAL NOT NULL,
    note TEXT NOT NULL,
    source_file TEXT NOT NULL,
    imported_at TEXT NOT NULL
  );
  CREATE INDEX trades_entry_time ON trades (entry_time);`,
  // 2
  `ALTER TABLE trades ADD COLUMN journal_note TEXT NOT NULL DEFAULT '';
  ALTER TABLE trades ADD COLUMN bookmarked INTEGER NOT NULL DEFAULT 0;`,
  // 3
  `ALTER TABLE trades ADD COLUMN stop_price REAL;
  ALTER TABLE trades ADD COLUMN risk_override REAL;
  ALTER TABLE trades ADD COLUMN commission_override REAL;`,
  // 4
  (journal) => {
    // The rename keeps the stops already stored in stop_price, now as overrides beside the
    // imported ones. The new column starts as NULL in every row.
    journal.exec(`ALTER TABLE trades RENAME COLUMN stop_price TO stop_override;
      ALTER TABLE trades ADD COLUMN imported_stop REAL;`);
    // Needs the column from the statement above, and reads only columns that exist since step 1.
    // It must stay ahead of step 5, which has nothing to copy until imported stops are filled in.
    backfillImportedStops(journal);
  },
  // 5
  (journal) => {
    // Both columns belong together: the copy and the account it came from are written in one
    // update, or both stay NULL.
    journal.exec(`ALTER TABLE trades ADD COLUMN copied_stop REAL;
      ALTER TABLE trades ADD COLUMN copied_stop_account TEXT;`);
    // Takes its leads from imported_stop. If two accounts went long in one contract at the same
    // moment at 5000.25, one with a stop at 4998 and one without, the second gets 4998 and the
    // first one's name, provided that the price passes stopPriceProblem. If two other accounts had
    // 4998 and 4997, nothing is copied, as the leads disagree. A trade with its own imported stop
    // is never overwritten.
    fillFirstCopiedStops(journal);
  },
  // 6
  `CREATE TABLE screenshots (
    id INTEGER PRIMARY KEY,
    trade_id INTEGER NOT NULL REFERENCES trades (id) ON DELETE CASCADE,
    file_name TEXT NOT NULL UNIQUE,
    caption TEXT NOT NULL DEFAULT '',
    captured_at TEXT NOT NULL,
    position INTEGER NOT NULL,
    added_at TEXT NOT NULL
  );
  CREATE INDEX screenshots_trade ON screenshots (trade_id);`,
  // 7
  (journal) => {
    // Groups own tags and tags own their links to trades, so deleting a group takes its tags and
    // their links along, where foreign keys are enforced. The primary key of trade_tags allows a
    // tag once per trade. The CHECK lists only the kinds known at this step; SQLite can't change
    // it in place, which is why step 11 builds the table anew to add two more.
    journal.exec(`CREATE TABLE tag_groups (
        id INTEGER PRIMARY KEY,
        kind TEXT NOT NULL CHECK (kind IN ('strategy', 'checklist', 'pretrade')),
        name TEXT NOT NULL,
        single_choice INTEGER NOT NULL DEFAULT 0,
        position INTEGER NOT NULL
      );
      CREATE TABLE tags (
        id INTEGER PRIMARY KEY,
        group_id INTEGER NOT NULL REFERENCES tag_groups (id) ON DELETE CASCADE,
        name TEXT NOT NULL,
        position INTEGER NOT NULL,
        gauge_max INTEGER,
        lower_is_better INTEGER NOT NULL DEFAULT 0,
        retired INTEGER NOT NULL DEFAULT 0
      );
      CREATE INDEX tags_group ON tags (group_id);
      CREATE TABLE trade_tags (
        trade_id INTEGER NOT NULL REFERENCES trades (id) ON DELETE CASCADE,
        tag_id INTEGER NOT NULL REFERENCES tags (id) ON DELETE CASCADE,
        score REAL,
        PRIMARY KEY (trade_id, tag_id)
      );
      CREATE INDEX trade_tags_tag ON trade_tags (tag_id);`);
    // Whatever is written here has to fit the tables as they are at this step: deleted_at comes
    // with step 9, and a group of another kind than the three above would be refused.
    seedTagLists(journal);
  },
  // 8
  `ALTER TABLE trades ADD COLUMN deleted_at TEXT;
  CREATE INDEX trades_deleted ON trades (deleted_at);`,
  // 9
  `ALTER TABLE tags ADD COLUMN deleted_at TEXT;
  ALTER TABLE tag_groups ADD COLUMN deleted_at TEXT;
  CREATE TABLE app_settings (key TEXT PRIMARY KEY, value TEXT NOT NULL);`,
  // 10
  `CREATE TABLE sessions (day TEXT PRIMARY KEY, notes TEXT NOT NULL, updated_at TEXT NOT NULL);`,
  // 11
  (journal) => {
    // Built as new, copied, dropped, renamed: renaming the old table away would take the links of `tags` with it.
    journal.exec(`CREATE TABLE new_tag_groups (
        id INTEGER PRIMARY KEY,
        kind TEXT NOT NULL CHECK (kind IN ('strategy', 'checklist', 'pretrade', 'bias', 'session')),
        name TEXT NOT NULL,
        single_choice INTEGER NOT NULL DEFAULT 0,
        position INTEGER NOT NULL,
        deleted_at TEXT
      );
      INSERT INTO new_tag_groups (id, kind, name, single_choice, position, deleted_at)
        SELECT id, kind, name, single_choice, position, deleted_at FROM tag_groups;
      DROP TABLE tag_groups;
      ALTER TABLE new_tag_groups RENAME TO tag_groups;
      CREATE TABLE session_tags (
        day TEXT NOT NULL,
        tag_id INTEGER NOT NULL REFERENCES tags (id) ON DELETE CASCADE,
        score INTEGER,
        PRIMARY KEY (day, tag_id)
      );
      CREATE INDEX session_tags_tag ON session_tags (tag_id);`);
    // Has to wait for the rebuilt tag_groups, since the CHECK of step 7 would refuse a group of
    // kind 'bias' or 'session'.
    seedSessionLists(journal);
  },
  // 12
  keySessionsById,
  // 13
  `CREATE TABLE weekly_notes (week TEXT PRIMARY KEY, notes TEXT NOT NULL, updated_at TEXT NOT NULL);`,
  // 14
  `CREATE TABLE edges (
    id INTEGER PRIMARY KEY,
    name TEXT NOT NULL,
    filter_json TEXT NOT NULL,
    position INTEGER NOT NULL
  );`,
  // 15
  `ALTER TABLE trades ADD COLUMN rate_commission REAL;`,
  // 16
  (journal) => {
    // Trades refer to accounts by name, without a foreign key, so an account row can be missing
    // without an error. Trades already deleted at this step get 0 in deleted_with_account, as if
    // each had been deleted by itself.
    journal.exec(`CREATE TABLE accounts (
        name TEXT PRIMARY KEY,
        display_name TEXT NOT NULL,
        initial_balance REAL NOT NULL DEFAULT 0,
        is_sim INTEGER NOT NULL,
        deleted_at TEXT,
        created_at TEXT NOT NULL
      );
      ALTER TABLE trades ADD COLUMN deleted_with_account INTEGER NOT NULL DEFAULT 0;`);
    // Gives each account name found in trades one row, deleted trades included, with the name
    // itself for display. MAX(is_sim = 1) is 1 as soon as one trade is simulated: flags of 0, 0
    // and 1 make a simulated account. In a journal without trades GROUP BY yields no row, so
    // nothing is inserted. The statement is prepared after the exec because accounts must exist by
    // then, and its one parameter gives all rows the same created_at.
    journal
      .prepare(`INSERT INTO accounts (name, display_name, is_sim, created_at)
        SELECT account, account, MAX(is_sim = 1), ? FROM trades GROUP BY account`)
      .run(new Date().toISOString());
  },
  // 17
  `ALTER TABLE trades ADD COLUMN original_json TEXT;`,
  // 18
  (journal) => {
    // Must run before fixMicroLabels, whose query and update both name this column. NULL means
    // that the symbol is the one the trade came in with.
    journal.exec('ALTER TABLE trades ADD COLUMN reported_symbol TEXT');
    // The number of relabelled trades that it answers isn't needed here. It also filters by
    // original_json, so this step can't move ahead of step 17.
    fixMicroLabels(journal);
  },
  // 19
  `ALTER TABLE trades ADD COLUMN price_mfe REAL;
  ALTER TABLE trades ADD COLUMN price_mae REAL;
  ALTER TABLE trades ADD COLUMN price_file TEXT;
  ALTER TABLE trades ADD COLUMN excursion_choice TEXT;`,
  // 20
  `ALTER TABLE trades ADD COLUMN imported_target REAL;
  ALTER TABLE trades ADD COLUMN target_override REAL;`,
  // 21
  `CREATE TABLE removed_trades (
    trade_key TEXT PRIMARY KEY,
    account TEXT NOT NULL,
    symbol TEXT NOT NULL,
    direction TEXT NOT NULL,
    quantity REAL NOT NULL,
    entry_price REAL NOT NULL,
    entry_time TEXT NOT NULL,
    removed_at TEXT NOT NULL
  );
  CREATE INDEX removed_trades_match ON removed_trades (account, symbol, entry_time);`,
  // 22
  `ALTER TABLE trades ADD COLUMN source_id TEXT;
  ALTER TABLE removed_trades ADD COLUMN source_id TEXT;
  ALTER TABLE removed_trades ADD COLUMN from_study INTEGER NOT NULL DEFAULT 0;`,
  // 23
  `ALTER TABLE trades ADD COLUMN post_best REAL;
  ALTER TABLE trades ADD COLUMN post_ticks REAL;
  ALTER TABLE trades ADD COLUMN post_dollars REAL;
  ALTER TABLE trades ADD COLUMN post_seconds REAL;
  ALTER TABLE trades ADD COLUMN post_end TEXT;
  ALTER TABLE trades ADD COLUMN post_until TEXT;
  ALTER TABLE trades ADD COLUMN post_checked TEXT;`,
  // 24
  `CREATE TABLE trade_values (
    trade_id INTEGER NOT NULL REFERENCES trades (id) ON DELETE CASCADE,
    name TEXT NOT NULL,
    value REAL NOT NULL,
    PRIMARY KEY (trade_id, name)
  );
  CREATE INDEX trade_values_name ON trade_values (name COLLATE NOCASE);`,
  // 25
  `ALTER TABLE screenshots ADD COLUMN source_name TEXT;`,
  // 26
  `ALTER TABLE screenshots ADD COLUMN deleted_at TEXT;`,
  // 27
  `ALTER TABLE accounts ADD COLUMN prop_json TEXT;`,
  // 28
  `CREATE TABLE prop_reports (
    name TEXT PRIMARY KEY,
    display_name TEXT NOT NULL,
    rules_json TEXT NOT NULL,
    trades_json TEXT NOT NULL,
    removed_at TEXT NOT NULL
  );`,
  // 29
  `CREATE TABLE trade_pnl_paths (
    trade_id INTEGER PRIMARY KEY REFERENCES trades (id) ON DELETE CASCADE,
    trade_key TEXT NOT NULL,
    path_json TEXT NOT NULL,
    saved_at TEXT NOT NULL
  );`,
  // 30
  nameFeedContracts,
  // 31
  `CREATE TABLE changed_entries (entry_time TEXT PRIMARY KEY);
  CREATE TABLE copied_stops (last_trade INTEGER NOT NULL);
  INSERT INTO copied_stops (last_trade) VALUES (0);
  CREATE INDEX trades_account ON trades (account, entry_time, deleted_at);
  CREATE INDEX trades_edited ON trades (id) WHERE original_json IS NOT NULL;
  CREATE INDEX trades_source ON trades (source_id) WHERE source_id IS NOT NULL;
  CREATE INDEX removed_trades_entry_time ON removed_trades (entry_time);
  CREATE INDEX removed_trades_source ON removed_trades (source_id) WHERE source_id IS NOT NULL;`,
  // 32: the lists that the trader skipped stood in a setting.
  `CREATE TABLE known_lists (
    id INTEGER PRIMARY KEY,
    path TEXT NOT NULL UNIQUE,
    fingerprint TEXT NOT NULL,
    unwanted INTEGER NOT NULL
  );
  INSERT OR IGNORE INTO known_lists (path, fingerprint, unwanted)
    SELECT json_extract(setting.value, fullkey || '[0]'), json_extract(setting.value, fullkey || '[1]'), 1
    FROM app_settings AS setting, json_each(CASE WHEN json_valid(setting.value) THEN setting.value ELSE '[]' END)
    WHERE setting.key = 'skippedLists';
  DELETE FROM app_settings WHERE key = 'skippedLists';`,
  // 33
  (journal) => {
    // Removed trades get the column too, so that both tables can say in which zone their times
    // were written. Existing rows start with NULL.
    journal.exec(`ALTER TABLE trades ADD COLUMN time_zone TEXT;
      ALTER TABLE removed_trades ADD COLUMN time_zone TEXT;`);
    // Comes after both columns are added, when no row has a zone yet.
    nameStudyZones(journal);
  },
  // 34
  `ALTER TABLE trades ADD COLUMN moments_json TEXT;
  ALTER TABLE removed_trades ADD COLUMN moments_json TEXT;`,
  // 35: accounts of one name can have been deleted at several times.
  `ALTER TABLE prop_reports RENAME TO last_prop_reports;
  CREATE TABLE prop_reports (
    name TEXT NOT NULL,
    display_name TEXT NOT NULL,
    rules_json TEXT NOT NULL,
    trades_json TEXT NOT NULL,
    removed_at TEXT NOT NULL,
    PRIMARY KEY (name, removed_at)
  );
  INSERT INTO prop_reports SELECT * FROM last_prop_reports;
  DROP TABLE last_prop_reports;`,
  // 36: the balances and symbols of all trades, without their long rows.
  `CREATE INDEX trades_results
    ON trades (account, symbol, deleted_at, gross_pnl, commission_override, rate_commission, commission);`,
  // 37
  `ALTER TABLE known_lists ADD COLUMN unreadable INTEGER NOT NULL DEFAULT 0;`,
  // 38
  'ALTER TABLE removed_trades ADD COLUMN exit_price REAL;',
  // 39
  'ALTER TABLE removed_trades ADD COLUMN gross_pnl REAL NOT NULL DEFAULT 0;',
  // 40: the trades with outdated figures, which are asked for every minute.
  'CREATE INDEX trades_outdated ON trades (id) WHERE post_checked IS NULL AND price_file IS NOT NULL;',
  // 41: stops are also copied to trades that were entered a moment later.
  '',
  // 42
  takeEntryValues,
];
