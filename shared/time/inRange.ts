import type { SessionTime } from './sessionTimes';

/** Whether a minute of the day lies in a range, which runs past midnight when `to` is below `from`. */
export function inRange(minute: number, { from, to }: Pick<SessionTime, 'from' | 'to'>): boolean {
  return from <= to ? minute >= from && minute < to : minute >= from || minute < to;
}
