import { addDays } from './tradingDay';

export function firstOfMonth(day: string, monthsLater = 0): string {
  const month = Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - 1 + monthsLater;
  const year = String(Math.floor(month / 12)).padStart(4, '0');
  return `${year}-${String((month % 12) + 1).padStart(2, '0')}-01`;
}

/** The same day of another month, or that month's last day where it is shorter. */
export function addMonths(day: string, months: number): string {
  const last = addDays(firstOfMonth(day, months + 1), -1);
  const dayOfMonth = Math.min(Number(day.slice(8)), Number(last.slice(8)));
  return last.slice(0, 8) + String(dayOfMonth).padStart(2, '0');
}
