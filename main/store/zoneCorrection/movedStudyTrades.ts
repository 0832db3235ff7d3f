import { clockTime } from '../../../shared/time/clockTime';
import { instantInZone, localTimeInZone } from '../../../shared/time/zoneTime';
import type { CoreFields } from '../../../shared/trades/draft';
import type { TradeExit } from '../../../shared/trades/trade';
import { isFiniteNumber, isListOf } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../database';
import { type FillColumns, movedTime } from '../matching/sameTrade';
import { platformZone } from '../platformZone';
import type { ReportedTrade } from '../trades/enrichTrade';
import { importedFields } from '../trades/importedFields';
import type { PathOwner } from '../trades/pnlPathKey';
import { readExits } from '../trades/tradeExits';

type Times = Pick<CoreFields, 'entryTime' | 'exitTime' | 'exits'>;
type Move = (time: string) => string;

/** A trade of the companion study as it stands, and on another zone's clock. */
export type MovedTrade = {
  id: number;
  before: PathOwner;
  after: Times;
  /** The trade as the study reported it, with the new times. */
  reported: ReportedTrade;
  /** What the trader's first correction kept of it, with the new times. */
  original: CoreFields | null;
};

type TimedRow = FillColumns & {
  id: number;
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

const TIMED_ROW = `id, account, symbol, direction, is_sim AS isSim, quantity, entry_price AS entryPrice,
  entry_time AS entryTime, exit_time AS exitTime, exit_price AS exitPrice, exits_json AS exitsJson,
  gross_pnl AS grossPnl, source_id AS sourceId, original_json AS originalJson, imported_stop AS importedStop,
  imported_target AS targetPrice, COALESCE(stop_override, imported_stop, copied_stop) AS stopPrice`;

type StudyRow = TimedRow & { timeZone: string; moments: string | null };

/** The study's trades whose times were written in other zones, moved from there to this one. */
export function movedStudyTrades(journal: Journal, zone: string): MovedTrade[] {
  return journal
    .prepare<[string], StudyRow>(
      `SELECT ${TIMED_ROW}, time_zone AS timeZone, moments_json AS moments
      FROM trades WHERE time_zone <> ? ORDER BY entry_time`,
    )
    .all(zone)
    .map((row) => {
      const move = clockMove(row, zone);
      return movedTrade(row, move, (imported) => movedTimes(imported, move));
    });
}

/**
 * Moves one trade after the other, each from the entry time that it came in with to the times that a list tells now. One
 * of the study that is on the platform's clock stays: it moves when the trader sets another zone.
 */
export function tradeMover(journal: Journal): (id: number, entryTime: string, told: Times) => MovedTrade[] {
  const find = journal.prepare<[number, string], TimedRow>(
    `SELECT ${TIMED_ROW} FROM trades WHERE id = ? AND time_zone IS NOT ?`,
  );
  const zone = platformZone(journal);
  return (id, entryTime, told) => {
    const distance = clockTime(told.entryTime.slice(0, 19)) - clockTime(entryTime.slice(0, 19));
    const move: Move = (time) => movedTime(time, distance).slice(0, 19) + time.slice(19);
    const retold = ({ exits }: Times) => ({
      // Stops are copied between trades whose times are written alike.
      entryTime: told.entryTime.slice(0, entryTime.length),
      exitTime: told.exitTime,
      exits: exits.map((exit, place) => ({ ...exit, time: told.exits[place]?.time ?? move(exit.time) })),
    });
    return find.all(id, zone).map((row) => movedTrade(row, move, retold));
  };
}

/** `retold` answers the times that the trade came in with as they are told now; the trader's own go by `move`. */
function movedTrade(row: TimedRow, move: Move, retold: (imported: Times) => Times): MovedTrade {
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

/**
 * Answers what a zone's clock shows when the one that a trade's times were written by shows a time: by the moments of its
 * fills, where they are known. A text that is no time stays.
 */
export function clockMove(trade: { timeZone: string; moments: string | null }, zone: string): Move {
  const moments = trade.moments === null ? [] : parseJson(trade.moments);
  const known = new Map(
    isListOf(moments, isFiniteNumber) ? moments.map((moment) => [localTimeInZone(moment, trade.timeZone), moment]) : [],
  );
  return (time) => {
    const moment = known.get(time) ?? instantInZone(time, trade.timeZone);
    return Number.isNaN(moment) ? time : localTimeInZone(moment, zone);
  };
}

function movedTimes({ entryTime, exitTime, exits }: Times, move: Move): Times {
  return {
    entryTime: move(entryTime),
    exitTime: move(exitTime),
    exits: exits.map((exit: TradeExit) => ({ ...exit, time: move(exit.time) })),
  };
}

/** How far a time is from the nearest of others, all on one clock. */
function distance(time: string, others: readonly string[]): number {
  return Math.min(...others.map((other) => Math.abs(clockTime(time) - clockTime(other))));
}
