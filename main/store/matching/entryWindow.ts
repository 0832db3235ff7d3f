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

/** The minutes that the window touches. Most times are a second or more from the next minute, which is seen much faster. */
export function minutesAround(entryTime: string): string[] {
  const second = entryTime.slice(17, 19);
  if (second > '00' && second < '59') return [minuteOf(entryTime)];
  return entryWindow(entryTime).map(minuteOf);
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
