import BetterSqlite3 from 'better-sqlite3';
import { discardFile, moveFile } from '../../platform/fileSteps';
import { migrate } from '../../store/database';
import { inThread } from '../../store/inThread';

/**
 * A backup can come from someone else, with rules in its tables, triggers or views that would act on what the trader
 * writes. When anything in it is defined in another way than the program does at that version, its rows go into tables
 * of our own.
 */
export async function renewTables(file: string, version: number): Promise<void> {
  const own = `${file}.own`;
  const database = new BetterSqlite3(own);
  try {
    // Nothing in it is worth waiting for the drive at each step; the rows are.
    database.pragma('synchronous = OFF');
    migrate(database, version);
  } finally {
    database.close();
  }
  try {
    if (await inThread(takeRows, file, own)) moveFile(own, file);
  } finally {
    discardFile(own);
  }
}

/** Copies the rows unless both files are defined alike, and answers whether it did. */
function takeRows(driver: typeof BetterSqlite3, from: string, to: string): boolean {
  const database = new driver(to);
  try {
    database.exec('PRAGMA foreign_keys = OFF; PRAGMA trusted_schema = OFF');
    database.prepare('ATTACH ? AS theirs').run(from);
    // SQLite's own tables are told by their text, since a trigger can be given such a name too.
    const definitions = (schema: 'main' | 'theirs') =>
      database
        .prepare(
          `SELECT name, sql FROM ${schema}.sqlite_schema WHERE sql NOT GLOB 'CREATE TABLE sqlite_*' ORDER BY name`,
        )
        .all();
    if (JSON.stringify(definitions('main')) === JSON.stringify(definitions('theirs'))) return false;

    const tables = database.prepare<[string], { name: string; columns: string }>(
      `SELECT format('"%w"', own.name) AS name, group_concat(format('"%w"', column_of.name) ORDER BY column_of.name) AS columns
       FROM main.sqlite_schema AS own JOIN pragma_table_info(own.name, ?) AS column_of
       WHERE own.type = 'table' GROUP BY own.name`,
    );
    const own = tables.all('main');
    const isOfVersion = JSON.stringify(own) === JSON.stringify(tables.all('theirs'));
    if (!isOfVersion) throw new Error('The tables are of another version');
    database.transaction(() => {
      for (const { name, columns } of own) {
        database.exec(`DELETE FROM main.${name};
          INSERT OR IGNORE INTO main.${name} (${columns}) SELECT ${columns} FROM theirs.${name}`);
      }
    })();
    return true;
  } finally {
    database.close();
  }
}
