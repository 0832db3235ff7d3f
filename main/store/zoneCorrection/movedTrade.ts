import { clockTime } from '../../../shared/time/clockTime';
import type { CoreFields } from '../../../shared/trades/draft';
import type { ComparedColumns } from '../matching/comparedTrades';
import type { ReportedTrade } from '../trades/enrichTrade';
import { importedFields } from '../trades/importedFields';
import type { PathOwner } from '../trades/pnlPathKey';
import { readExits } from '../trades/tradeExits';

export type Times = Pick<CoreFields, 'entryTime' | 'exitTime' | 'exits'>;
export type Move = (time: string) => string;

/** A trade as it stands, and on another clock. */
export type MovedTrade = {
  id: number;
  before: PathOwner;
  after: Times;
  /** The trade as it came in, with the new times. */
  reported: ReportedTrade;
  /** What the trader's first correction kept of it, with the new times. */
  original: CoreFields | null;
};

export type TimedRow = ComparedColumns & {
  id: number;
  contract: string;
  isSim: number;
  exitTime: string;
  exitPrice: number;
  exitsJson: string;
  originalJson: string | null;
  importedStop: number | null;
  targetPrice: number | null;
  /** With the trader's own or that of another account. */
  stopPrice: number | null;
};

/** The columns of a `TimedRow`. */
export const TIMED_ROW = `id, account, symbol, contract, direction, is_sim AS isSim, quantity, entry_price AS entryPrice,
  entry_time AS entryTime, exit_time AS exitTime, exit_price AS exitPrice, exits_json AS exitsJson,
  gross_pnl AS grossPnl, source_id AS sourceId, original_json AS originalJson, imported_stop AS importedStop,
  imported_target AS targetPrice, COALESCE(stop_override, imported_stop, copied_stop) AS stopPrice`;

/** `retold` answers the times that the trade came in with as they are told now; the trader's own go by `move`. */
export function movedTrade(row: TimedRow, move: Move, retold: (imported: Times) => Times): MovedTrade {
  const { id, importedStop, sourceId } = row;
  const exits = readExits(row.exitsJson) ?? [];
  const original = importedFields(row.originalJson);
  const reported = retold(original ?? { ...row, exits });

  /** Each time moves, unless it is nearer to the corrected one as it stands. */
  const corrected = (time: string, times: readonly string[]): string => {
    const moved = move(time);
    return distance(time, times) < distance(moved, times) ? time : moved;
  };
  const exitTimes = [reported.exitTime, ...reported.exits.map((exit) => exit.time)];
  const after = original
    ? {
        entryTime: corrected(row.entryTime, [reported.entryTime]),
        exitTime: corrected(row.exitTime, exitTimes),
        exits: exits.map((exit) => ({ ...exit, time: corrected(exit.time, exitTimes) })),
      }
    : reported;
  return {
    id,
    before: { ...row, exits },
    after,
    reported: { ...row, ...original, ...reported, isSim: row.isSim === 1, sourceId, stopPrice: importedStop },
    original: original && { ...original, ...reported },
  };
}

/** How far a time is from the nearest of others, all on one clock. */
function distance(time: string, others: readonly string[]): number {
  return Math.min(...others.map((other) => Math.abs(clockTime(time) - clockTime(other))));
}
