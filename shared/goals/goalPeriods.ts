import { daysBetween } from '../time/days';
import { firstOfMonth, monthPlace } from '../time/months';
import { addDays, weekdayOf } from '../time/tradingDay';
import type { WeekStart } from '../time/weeks';
import type { Goal, GoalPeriod } from './goals';

/** Both days included. */
export type DayRange = { from: string; to: string };

const MONTHS_IN = { month: 1, quarter: 3, year: 12 } as const;

/** The first day of the period so many steps from the one that begins at `from`. */
export function stepPeriod(period: GoalPeriod, from: string, steps: number): string {
  if (period === 'day') return addDays(from, steps);
  return period === 'week' ? addDays(from, 7 * steps) : firstOfMonth(from, MONTHS_IN[period] * steps);
}

/** The period that holds the day. */
export function periodOf(period: GoalPeriod, day: string, weekStart: WeekStart = 'monday'): DayRange {
  const from = periodStart(period, day, weekStart);
  return { from, to: addDays(stepPeriod(period, from, 1), -1) };
}

function periodStart(period: GoalPeriod, day: string, weekStart: WeekStart): string {
  switch (period) {
    case 'day':
      return day;
    case 'week':
      return addDays(day, -((weekdayOf(day) + (weekStart === 'monday' ? 6 : 0)) % 7));
    case 'month':
      return firstOfMonth(day);
    case 'quarter':
      return firstOfMonth(day, -(monthPlace(day) % 3));
    case 'year':
      return `${day.slice(0, 4)}-01-01`;
  }
}

/** The last day of a single period that begins at `start`. */
export function oneOffEnd(period: GoalPeriod, start: string): string {
  if (period === 'day') return start;
  if (period === 'week') return addDays(start, 6);
  const month = firstOfMonth(start, MONTHS_IN[period]);
  const lastDay = addDays(firstOfMonth(month, 1), -1);
  const sameDay = `${month.slice(0, 8)}${start.slice(8, 10)}`;
  // A month from 31 January ends with February, which has no such day.
  return sameDay <= lastDay ? addDays(sameDay, -1) : lastDay;
}

/** The days over which the goal is measured today. */
export function goalRange(goal: Goal, today: string, weekStart: WeekStart = 'monday'): DayRange {
  const { start, end, period, repeat } = goal;
  if (end !== undefined) return { from: start, to: end };
  if (!repeat) return { from: start, to: oneOffEnd(period, start) };
  const range = periodOf(period, today < start ? start : today, weekStart);
  return range.from < start ? { from: start, to: range.to } : range;
}

/** How many days the range has, and how many are gone, today included. */
export function elapsedDays({ from, to }: DayRange, today: string): { gone: number; total: number } {
  const total = daysBetween(from, to) + 1;
  return { gone: Math.min(total, Math.max(0, daysBetween(from, today) + 1)), total };
}
