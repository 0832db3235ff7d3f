import { valueNameProblem } from '../../../shared/trades/tradeValues';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';

/** A value that can't be stored; the message is for the trader. */
export class TradeValueError extends Error {
  override name = 'TradeValueError';
}

/** Sets one named number of a trade, or removes it when null. */
export function setTradeValue(journal: Journal, tradeId: number, name: string, value: number | null): void {
  inTransaction(journal, () => valueSetter(journal)(tradeId, name, value));
}

/** Prepared once for a batch. A refused value has written nothing, so the batch may go on after it. */
export function valueSetter(journal: Journal) {
  const isLive = journal.prepare('SELECT 1 FROM trades WHERE id = ? AND deleted_at IS NULL');
  const spelling = journal
    .prepare<[string], string>('SELECT name FROM trade_values WHERE name = ? COLLATE NOCASE LIMIT 1')
    .pluck();
  // The plus keeps SQLite from looking through every trade that has a value of this name.
  const remove = journal.prepare('DELETE FROM trade_values WHERE trade_id = ? AND +name = ? COLLATE NOCASE');
  const insert = journal.prepare('INSERT INTO trade_values (trade_id, name, value) VALUES (?, ?, ?)');

  return (tradeId: number, name: string, value: number | null): void => {
    const problem = valueNameProblem(name);
    if (problem) throw new TradeValueError(problem);
    if (value !== null && !Number.isFinite(value)) throw new TradeValueError('Enter a number.');
    if (!isLive.get(tradeId)) throw new TradeValueError('That trade no longer exists.');
    const typed = name.trim().replace(/\s+/g, ' ');
    // A name keeps the spelling under which it first came in, so that one column holds all its values.
    const stored = spelling.get(typed) ?? typed;
    remove.run(tradeId, typed);
    if (value !== null) insert.run(tradeId, stored, value);
  };
}
