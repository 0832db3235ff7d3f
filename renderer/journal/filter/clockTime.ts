import type { TimeFormat } from '../../../shared/time/dateFormat';

// The parts of an "HH:MM" time, changed one at a time as the trader picks them.

/** The hours that a clock shows, in their order. */
export const CLOCK_HOURS: Record<TimeFormat, readonly number[]> = {
  '24h': Array.from({ length: 24 }, (_, hour) => hour),
  '12h': [12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11],
};

function hourOf(time: string): number {
  return Number(time.slice(0, 2));
}

/** The hour as the clock shows it. */
export function shownHour(time: string, clock: TimeFormat): number {
  return clock === '24h' ? hourOf(time) : hourOf(time) % 12 || 12;
}

export function withShownHour(time: string, hour: number, clock: TimeFormat): string {
  return withHour(time, clock === '24h' ? hour : (hour % 12) + (isAfternoon(time) ? 12 : 0));
}

export function isAfternoon(time: string): boolean {
  return hourOf(time) >= 12;
}

export function withHalf(time: string, afternoon: boolean): string {
  return withHour(time, (hourOf(time) % 12) + (afternoon ? 12 : 0));
}

export function withMinute(time: string, minute: string): string {
  return `${time.slice(0, 2)}:${minute}`;
}

function withHour(time: string, hour: number): string {
  return `${String(hour).padStart(2, '0')}:${time.slice(3)}`;
}
