import { addDays } from './tradingDay';

export const MONTH_NAMES = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const;

/** "June", of any day in it. */
export function monthName(day: string): string {
  return MONTH_NAMES[monthPlace(day)] ?? day.slice(0, 7);
}

/** "Q3 2026" */
export function quarterName(day: string): string {
  return `Q${Math.floor(monthPlace(day) / 3) + 1} ${day.slice(0, 4)}`;
}

/** 0 for January. */
export function monthPlace(day: string): number {
  return Number(day.slice(5, 7)) - 1;
}

export function firstOfMonth(day: string, monthsLater = 0): string {
  const month = Number(day.slice(0, 4)) * 12 + monthPlace(day) + monthsLater;
  const year = String(Math.floor(month / 12)).padStart(4, '0');
  return `${year}-${String((month % 12) + 1).padStart(2, '0')}-01`;
}

/** The month, as YYYY-MM, so many months later. */
export function shiftMonth(month: string, months: number): string {
  return firstOfMonth(month, months).slice(0, 7);
}

/** So many months up to the last one, oldest first. */
export function monthsEnding(last: string, count: number): string[] {
  return Array.from({ length: count }, (_, place) => shiftMonth(last, place + 1 - count));
}

/** The same day of another month, or that month's last day where it is shorter. */
export function addMonths(day: string, months: number): string {
  const last = addDays(firstOfMonth(day, months + 1), -1);
  const dayOfMonth = Math.min(Number(day.slice(8)), Number(last.slice(8)));
  return last.slice(0, 8) + String(dayOfMonth).padStart(2, '0');
}
