import { instantInZone, localTimeInZone } from '../../../shared/time/zoneTime';
import { isFiniteNumber, isListOf } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../database';
import { type Move, type MovedTrade, movedTrade, TIMED_ROW, type TimedRow, type Times } from './movedTrade';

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
    exits: exits.map((exit) => ({ ...exit, time: move(exit.time) })),
  };
}
