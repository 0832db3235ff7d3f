import { instantInZone, localTimeInZone } from '../../shared/time/zoneTime';
import type { Journal } from './database';
import { STUDY_SOURCE } from './storedFills';
import { readExits } from './tradeExits';
import { inTransaction } from './transaction';

type Times = { id: number; entryTime: string; exitTime: string; exitsJson: string };

/**
 * Writes the times of the companion study's trades, also of those removed for good, on another zone's clock. The study
 * reports moments, while a Trades list holds the platform's own times: where they differ, a trade comes twice.
 */
export function moveStudyTimes(journal: Journal, from: string, to: string): void {
  if (from === to) return;
  const moved = (time: string) => {
    const instant = instantInZone(time, from);
    return Number.isNaN(instant) ? time : localTimeInZone(instant, to);
  };
  inTransaction(journal, () => {
    const trades = journal
      .prepare<[string], Times>(
        `SELECT id, entry_time AS entryTime, exit_time AS exitTime, exits_json AS exitsJson FROM trades
        WHERE source_file = ? AND original_json IS NULL`,
      )
      .all(STUDY_SOURCE);
    const setTimes = journal.prepare('UPDATE trades SET entry_time = ?, exit_time = ?, exits_json = ? WHERE id = ?');
    for (const { id, entryTime, exitTime, exitsJson } of trades) {
      const exits = readExits(exitsJson)?.map((exit) => ({ ...exit, time: moved(exit.time) }));
      setTimes.run(moved(entryTime), moved(exitTime), exits ? JSON.stringify(exits) : exitsJson, id);
    }
    const removed = journal
      .prepare<[], [key: string, entryTime: string]>(
        'SELECT trade_key, entry_time FROM removed_trades WHERE from_study = 1',
      )
      .raw()
      .all();
    const setRemoved = journal.prepare('UPDATE removed_trades SET entry_time = ? WHERE trade_key = ?');
    for (const [key, entryTime] of removed) setRemoved.run(moved(entryTime), key);
  });
}
