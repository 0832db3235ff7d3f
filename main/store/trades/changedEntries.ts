import type { Journal } from '../database';

const MINUTE = 'substr(new.entry_time, 1, 16)';
/** The nearest times outside of it. */
const BEFORE_MINUTE = `(SELECT max(entry_time) FROM trades WHERE entry_time < ${MINUTE})`;
const AFTER_MINUTE = `(SELECT min(entry_time) FROM trades WHERE entry_time > ${MINUTE} || '~')`;

/**
 * The times at which trades were entered that were added, removed or changed since stops were last copied, but for new
 * trades that are alone at their time. New trades are known by their ids: a trigger that noted them would double the
 * time of a large import.
 */
export function changedEntries(journal: Journal): string[] {
  return journal
    .prepare<[], string>(
      `SELECT entry_time FROM changed_entries
      UNION ALL SELECT entry_time FROM trades AS new
      WHERE id > (SELECT last_trade FROM copied_stops) AND (copied_stop IS NOT NULL
        OR EXISTS (SELECT 1 FROM trades
          WHERE entry_time >= ${MINUTE} AND entry_time < ${MINUTE} || '~' AND id <> new.id)
        OR (substr(entry_time, 18, 2) < '01' AND substr(${BEFORE_MINUTE}, 18, 2) = '59')
        OR (substr(entry_time, 18, 2) = '59' AND substr(${AFTER_MINUTE}, 18, 2) < '01'))`,
    )
    .pluck()
    .all();
}

/**
 * Has the journal note changes of what a copied stop hangs on by itself, whoever makes them. The triggers belong to the
 * connection: a journal file holds none, and a restore drops any that it finds.
 */
export function noteChangedEntries(journal: Journal): void {
  journal.exec(`
    CREATE TEMP TRIGGER trade_changed AFTER UPDATE OF platform, account, symbol, contract, direction, entry_time,
      entry_price, imported_stop ON trades
    BEGIN
      INSERT INTO changed_entries VALUES (old.entry_time), (new.entry_time) ON CONFLICT DO NOTHING;
    END;
    CREATE TEMP TRIGGER trade_removed AFTER DELETE ON trades BEGIN
      INSERT INTO changed_entries VALUES (old.entry_time) ON CONFLICT DO NOTHING;
      -- The next trade may get the id of the last one again.
      UPDATE copied_stops SET last_trade = min(last_trade, (SELECT coalesce(max(id), 0) FROM trades));
    END`);
}

/** Without a change it writes nothing: a fills file comes again with every fill, mostly with no new trade. */
export function forgetChangedEntries(journal: Journal): void {
  // Emptying a table without a condition would write its page anew, empty or not.
  journal.exec(`DELETE FROM changed_entries WHERE true;
    UPDATE copied_stops SET last_trade = newest.id FROM (SELECT coalesce(max(id), 0) AS id FROM trades) AS newest
    WHERE last_trade <> newest.id`);
}

/** Counts every trade as new, after changes that no trigger has seen. */
export function doubtAllEntries(journal: Journal): void {
  journal.exec('UPDATE copied_stops SET last_trade = 0');
}
