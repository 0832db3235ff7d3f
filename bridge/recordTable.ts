import { isRecord, type KeyedRecord } from '../shared/values/checks';

/**
 * A long list of records written as a table: each name stands there once, and so does a value that all records share.
 * Of a long trade list that leaves a fifth of the text to write, pack, send and read.
 */
type RecordTable = {
  count: number;
  /** A record with the values that all share, and null in place of those that each has of its own. */
  pattern: KeyedRecord;
  columns: Record<string, unknown[]>;
  /** Columns of lists of records, such as a trade's tags: all of these as a table, and where each list's own stand. */
  lists: Record<string, { places: number[][]; entries: RecordTable }>;
};

const MISSING = '\u0001missing';

export function toTable(records: readonly KeyedRecord[]): RecordTable {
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

  const table: RecordTable = { count: records.length, pattern: {}, columns: {}, lists: {} };
  for (const [key, column] of columns) {
    const [first] = column;
    const isShared = column.every((value) => value === first);
    if (!column.includes(MISSING)) table.pattern[key] = isShared ? first : null;
    if (isShared) continue;
    if (column.every(isRecordList)) table.lists[key] = toPlaces(column);
    else table.columns[key] = column;
  }
  return table;
}

/** A record that stands in many lists is written once, and arrives as one. */
function toPlaces(lists: readonly KeyedRecord[][]): RecordTable['lists'][string] {
  const known = new Map<KeyedRecord, number>();
  const placeOf = (record: KeyedRecord) => {
    const place = known.get(record) ?? known.size;
    known.set(record, place);
    return place;
  };
  return { places: lists.map((list) => list.map(placeOf)), entries: toTable([...known.keys()]) };
}

function isRecordList(value: unknown): value is KeyedRecord[] {
  return Array.isArray(value) && value.every(isRecord);
}

export function fromTable({ count, pattern, columns, lists }: RecordTable): KeyedRecord[] {
  const own = Object.entries(columns);
  for (const [key, { places, entries }] of Object.entries(lists)) {
    const records = fromTable(entries);
    own.push([key, places.map((list) => list.map((place) => records[place]))]);
  }
  return Array.from({ length: count }, (_, place) => {
    // Filling a copy that has its keys already is several times faster than adding them one by one.
    const record = { ...pattern };
    for (const [key, column] of own) {
      if (column[place] !== MISSING) record[key] = column[place];
    }
    return record;
  });
}
