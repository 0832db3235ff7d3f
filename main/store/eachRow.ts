import type { Journal } from './database';

/**
 * Reads a long result: `take` is called with the columns of each row. SQLite calls a function several times faster
 * than the driver makes a list or an object of every row. The order is only sure where the source needs no sorting.
 */
export function eachRow<Row extends unknown[]>(
  journal: Journal,
  columns: string,
  source: string,
  parameters: readonly unknown[],
  take: (...row: Row) => void,
): void {
  journal.function('take_row', { varargs: true }, take);
  try {
    journal.prepare(`SELECT COUNT(take_row(${columns})) FROM ${source}`).get(...parameters);
  } finally {
    // The connection would hold on to all that was read.
    journal.function('take_row', { varargs: true }, () => null);
  }
}
