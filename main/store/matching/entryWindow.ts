import { clockTime } from '../../../shared/time/clockTime';

const ONE_SECOND = 1000;

/** The earliest and the latest entry time text that count as the same moment. */
export function entryWindow(entryTime: string): [from: string, to: string] {
  const instant = clockTime(entryTime);
  if (Number.isNaN(instant)) return [entryTime, entryTime];
  return [timeText(instant - ONE_SECOND), timeText(instant + ONE_SECOND)];
}

export function isWithinSecond(time: string, other: string): boolean {
  const [from, to] = entryWindow(time);
  return from <= other && other <= to;
}

/** The minutes in which others may tell the same moment: the clock of another PC can be some seconds off. */
export function minutesAround(entryTime: string): string[] {
  const second = entryTime.slice(17, 19);
  // Most times are far enough from the next minute, which is seen much faster.
  if (second >= '05' && second < '55') return [minuteOf(entryTime)];
  return [-5000, 5000].map((change) => minuteOf(movedTime(entryTime, change)));
}

export function minuteOf(time: string): string {
  return time.slice(0, 16);
}

/** Moves a time by whole seconds, and writes it with as many digits as before. */
export function movedTime(time: string, milliseconds: number): string {
  const instant = clockTime(time);
  return Number.isNaN(instant) ? time : timeText(instant + milliseconds).slice(0, 19) + time.slice(19);
}

function timeText(instant: number): string {
  return new Date(instant).toISOString().slice(0, 23);
}
