/**
 * A long list of records written as a table: each name stands there once, and so does a value that all records share.
 * Of a long trade list that leaves a quarter of the text to write, pack, send and read.
 */
type RecordTable = {
  count: number;
  /** A record with the values that all share, and null in place of those that each has of its own. */
  pattern: Record<string, unknown>;
  columns: Record<string, unknown[]>;
};

const MISSING = '\u0001missing';

export function toTable(records: readonly Record<string, unknown>[]): RecordTable {
  const columns = new Map<string, unknown[]>();
  for (const [place, record] of records.entries()) {
    for (const key in record) {
      let column = columns.get(key);
      if (column === undefined) {
        column = new Array(records.length).fill(MISSING);
        columns.set(key, column);
      }
      if (record[key] !== undefined) column[place] = record[key];
    }
  }

  const table: RecordTable = { count: records.length, pattern: {}, columns: {} };
  for (const [key, column] of columns) {
    const [first] = column;
    const isShared = column.every((value) => value === first);
    if (!isShared) table.columns[key] = column;
    if (!column.includes(MISSING)) table.pattern[key] = isShared ? first : null;
  }
  return table;
}

export function fromTable({ count, pattern, columns }: RecordTable): Record<string, unknown>[] {
  const entries = Object.entries(columns);
  return Array.from({ length: count }, (_, place) => {
    // Filling a copy that has its keys already is several times faster than adding them one by one.
    const record = { ...pattern };
    for (const [key, column] of entries) {
      if (column[place] !== MISSING) record[key] = column[place];
    }
    return record;
  });
}
