import type { Journal } from './database';

/** A value for each column, under the column's name. */
type Row = Readonly<Record<string, string | number | null>>;

/** Inserts one row after the other; the first one names the columns of all. */
export function insertRows(journal: Journal, table: string, onConflict = ''): (row: Row) => void {
  let columns: string[] = [];
  let insert: ReturnType<Journal['prepare']> | undefined;
  return (row) => {
    if (!insert) {
      columns = Object.keys(row);
      const places = columns.map(() => '?');
      insert = journal.prepare(
        `INSERT INTO ${table} (${columns.join(', ')}) VALUES (${places.join(', ')}) ${onConflict}`,
      );
    }
    // Bound by their names, the values would take a quarter longer.
    insert.run(columns.map((name) => row[name]));
  };
}
