import type { Journal } from '../database';

/**
 * Has the journal note which measured trades get another stop, whoever gives it: their post-exit figures hang on it. The
 * notes go with the connection; what it hasn't taken up by then is known by its missing check.
 */
export function noteChangedStops(journal: Journal): void {
  journal.exec(`CREATE TEMP TABLE changed_stops (trade_id INTEGER PRIMARY KEY);
    CREATE TEMP TRIGGER stop_changed AFTER UPDATE OF stop_override, imported_stop, copied_stop ON trades
    WHEN new.post_end IS NOT NULL AND COALESCE(new.stop_override, new.imported_stop, new.copied_stop)
      IS NOT COALESCE(old.stop_override, old.imported_stop, old.copied_stop)
    BEGIN
      INSERT INTO changed_stops VALUES (new.id) ON CONFLICT DO NOTHING;
      UPDATE trades SET post_checked = NULL WHERE id = new.id;
    END`);
}

/** The trades that have got another stop since the last call. */
export function takeChangedStops(journal: Journal): number[] {
  return journal.prepare<[], number>('DELETE FROM changed_stops RETURNING trade_id').pluck().all();
}
