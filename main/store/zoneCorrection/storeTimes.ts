import type { Journal } from '../database';
import { pnlPathMover } from '../trades/pnlPathKey';
import type { MovedTrade } from './movedTrade';

/** Gives trades their new times, on the clock of this zone; null for that of the Trades lists. */
export function storeTimes(journal: Journal, trades: readonly MovedTrade[], zone: string | null): void {
  const setTimes = journal.prepare(`UPDATE trades SET entry_time = @entryTime, exit_time = @exitTime,
      exits_json = COALESCE(@exits, exits_json), original_json = COALESCE(@original, original_json),
      time_zone = @zone
    WHERE id = @id`);
  const movePath = pnlPathMover(journal);
  for (const { id, before, after, original } of trades) {
    setTimes.run({
      id,
      zone,
      entryTime: after.entryTime,
      exitTime: after.exitTime,
      // Those that can't be read stay as they are.
      exits: after.exits.length > 0 ? JSON.stringify(after.exits) : null,
      original: original && JSON.stringify(original),
    });
    movePath({ ...before, id }, { ...before, ...after, id });
  }
}
