import type BetterSqlite3 from 'better-sqlite3';

/** The one open connection to the trader's journal file. */
export type Journal = BetterSqlite3.Database;
