import { instantInZone, localTimeInZone } from '../../shared/time/zoneTime';
import type { Journal } from './database';
import { readExits } from './tradeExits';
import { inTransaction } from './transaction';

type Times = { id: number; entryTime: string; exitTime: string; exitsJson: string; timeZone: string };

/**
 * Writes the times of the companion study's trades, also of those removed for good, on another zone's clock. The study
 * reports moments, while a Trades list holds the platform's own times: where they differ, a trade comes twice.
 */
export function moveStudyTimes(journal: Journal, zone: string): void {
  const moved = (time: string, from: string) => {
    const instant = instantInZone(time, from);
    return Number.isNaN(instant) ? time : localTimeInZone(instant, zone);
  };
  inTransaction(journal, () => {
    const trades = journal
      .prepare<[string], Times>(
        `SELECT id, entry_time AS entryTime, exit_time AS exitTime, exits_json AS exitsJson, time_zone AS timeZone
        FROM trades WHERE time_zone <> ? AND original_json IS NULL`,
      )
      .all(zone);
    const setTimes = journal.prepare(
      'UPDATE trades SET entry_time = ?, exit_time = ?, exits_json = ?, time_zone = ? WHERE id = ?',
    );
    for (const { id, entryTime, exitTime, exitsJson, timeZone } of trades) {
      const exits = readExits(exitsJson)?.map((exit) => ({ ...exit, time: moved(exit.time, timeZone) }));
      const exitsMoved = exits ? JSON.stringify(exits) : exitsJson;
      setTimes.run(moved(entryTime, timeZone), moved(exitTime, timeZone), exitsMoved, zone, id);
    }
    const removed = journal
      .prepare<[string], [key: string, entryTime: string, timeZone: string]>(
        'SELECT trade_key, entry_time, time_zone FROM removed_trades WHERE time_zone <> ?',
      )
      .raw()
      .all(zone);
    const setRemoved = journal.prepare('UPDATE removed_trades SET entry_time = ?, time_zone = ? WHERE trade_key = ?');
    for (const [key, entryTime, timeZone] of removed) setRemoved.run(moved(entryTime, timeZone), zone, key);
  });
}
