import { clockTime } from '../../../shared/time/clockTime';

const ONE_SECOND = 1000;

/** The earliest and the latest entry time text that count as the same moment. */
export function entryWindow(entryTime: string): [from: string, to: string] {
  const instant = clockTime(entryTime);
  if (Number.isNaN(instant)) return [entryTime, entryTime];
  return [timeText(instant - ONE_SECOND), timeText(instant + ONE_SECOND)];
}

/** The time by so many whole seconds later, with the digits that it is written with. */
export function movedTime(time: string, by: number): string {
  const instant = clockTime(time);
  return Number.isNaN(instant) ? time : timeText(instant + by).slice(0, 19) + time.slice(19);
}

function timeText(instant: number): string {
  return new Date(instant).toISOString().slice(0, 23);
}

export function isWithinSecond(time: string, other: string): boolean {
  const [from, to] = entryWindow(time);
  return from <= other && other <= to;
}
