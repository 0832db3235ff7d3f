/*
 * Names a goal's periods by their first day, in full for the titles of trade groups and shortened
 * for the axis under the bars.
 */
import type { Goal, GoalPeriod } from '../../../shared/goals/goals';
import { monthName, quarterName } from '../../../shared/time/months';
import { formatDay } from '../../../shared/values/format';
import { longDate, monthLabel } from '../../journal/dateLabels';

export const HISTORY_TITLE: Record<GoalPeriod, string> = {
  day: 'Daily',
  week: 'Weekly',
  month: 'Monthly',
  quarter: 'Quarterly',
  year: 'Yearly',
};

/** The full name of the goal's period that begins on the day. */
export function periodTitle({ period }: Pick<Goal, 'period'>, from: string): string {
  // There is no default, so under strict null checks a new GoalPeriod without a case here fails to
  // compile.
  switch (period) {
    case 'day':
      return longDate(from);
    case 'week':
      return `Week of ${formatDay(from)}`;
    case 'month':
      return monthLabel(from);
    case 'quarter':
      return quarterName(from);
    case 'year':
      return from.slice(0, 4);
  }
}

/** As short as it fits under a bar. */
export function periodName({ period }: Pick<Goal, 'period'>, from: string): string {
  switch (period) {
    case 'day':
      // Drops the leading zero: 2026-06-02 gives 2.
      return String(Number(from.slice(8)));
    case 'week':
      // Cuts the year off the end: 1 Jul 2026 becomes 1 Jul.
      return formatDay(from).replace(/ \d{4}$/, '');
    case 'month':
      return monthName(from).slice(0, 3);
    case 'quarter':
      // Shortens the year to two digits, so an ending of 2026 becomes '26.
      return quarterName(from).replace(' 20', " '");
    case 'year':
      return from.slice(0, 4);
  }
}
