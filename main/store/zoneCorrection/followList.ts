import { clockTime } from '../../../shared/time/clockTime';
import { DAY_MS } from '../../../shared/time/days';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import { movedTime } from '../matching/entryWindow';
import type { FoundTrades } from '../matching/findStored';
import { platformZone } from '../platformZone';
import { type Move, type MovedTrade, movedTrade, TIMED_ROW, type TimedRow, type Times } from './movedTrade';
import { storeTimes } from './storeTimes';

/**
 * Gives trades the times at which a list tells them now, and its keys, by which the next list finds them at once: also
 * those that are deleted or removed for good. They keep what was measured until the prices of the new times are found.
 */
export function followList(
  journal: Journal,
  { stored, retimed, keys }: FoundTrades,
  trades: readonly ImportedTrade[],
): void {
  if (retimed.size === 0 || isOld(journal, trades)) return;
  const moveTrade = tradeMover(journal);
  const setKey = journal.prepare('UPDATE trades SET trade_key = ?, post_checked = NULL WHERE id = ?');
  const moveRemoved = journal.prepare(
    'UPDATE removed_trades SET trade_key = ?, entry_time = ?, from_study = 0, time_zone = NULL WHERE trade_key = ?',
  );
  const moved = [...retimed].flatMap((index) => {
    const [known, told, key] = [stored.get(index), trades[index], keys[index]];
    if (!known || !told) return [];
    const { id, tradeKey, entryTime } = known;
    if (id < 0) moveRemoved.run(key, told.entryTime, tradeKey);
    else setKey.run(key, id);
    return moveTrade(id, entryTime, told);
  });
  storeTimes(journal, moved, null);
}

/** A list that ends days before the journal does tells the hours of its time, not of now. */
function isOld(journal: Journal, trades: readonly ImportedTrade[]): boolean {
  const accounts = new Set(trades.map(({ account }) => account));
  const times = trades.map(({ entryTime }) => entryTime).sort();
  return (
    journal
      .prepare(`SELECT 1 FROM trades
        WHERE platform <> 'manual' AND account IN (SELECT value FROM json_each(?)) AND entry_time > ?`)
      .get(JSON.stringify([...accounts]), movedTime(times.at(-1) ?? '', 2 * DAY_MS)) !== undefined
  );
}

/**
 * Moves one trade after the other, each from the entry time that it came in with to the times that a list tells now. One
 * of the study that is on the platform's clock stays: it moves when the trader sets another zone.
 */
function tradeMover(journal: Journal): (id: number, entryTime: string, told: Times) => MovedTrade[] {
  const find = journal.prepare<[number, string], TimedRow>(
    `SELECT ${TIMED_ROW} FROM trades WHERE id = ? AND time_zone IS NOT ?`,
  );
  const zone = platformZone(journal);
  return (id, entryTime, told) => {
    const distance = clockTime(told.entryTime.slice(0, 19)) - clockTime(entryTime.slice(0, 19));
    const move: Move = (time) => movedTime(time, distance);
    const retold = ({ exits }: Times) => ({
      // Stops are copied between trades whose times are written alike.
      entryTime: told.entryTime.slice(0, entryTime.length),
      exitTime: told.exitTime,
      exits: exits.map((exit, place) => ({ ...exit, time: told.exits[place]?.time ?? move(exit.time) })),
    });
    return find.all(id, zone).map((row) => movedTrade(row, move, retold));
  };
}
