export const DAY_MS = 86_400_000;

/** Text of the form YYYY-MM-DD; the calendar isn't consulted. */
export function isDayText(value: unknown): value is string {
  return typeof value === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(value);
}

/** A day that exists: 2024-02-30 fails. */
export function isCalendarDay(value: unknown): value is string {
  if (!isDayText(value)) return false;
  const date = new Date(value);
  return date.getUTCMonth() + 1 === Number(value.slice(5, 7)) && date.getUTCDate() === Number(value.slice(8));
}

/** The date on this computer's clock. */
export function localDay(now: Date): string {
  return new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, 10);
}

/** Whole days from one day to another; negative when the second is earlier. */
export function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS);
}
