import { firstOfMonth } from './months';
import { addDays } from './tradingDay';
import { isWeekend } from './weekdays';
import { shiftWeek, type WeekStart, weekDaysOf, weekKeyOf } from './weeks';

/** A row of a month's calendar: the Monday that names the week, and the days shown of it. */
type CalendarWeek = { start: string; days: string[] };

/** The weeks that show a day of the month; hidden weekends can leave one without any. */
export function monthWeeks(month: string, showWeekends: boolean, weekStart: WeekStart = 'monday'): CalendarWeek[] {
  const last = weekKeyOf(addDays(firstOfMonth(month, 1), -1), weekStart);
  const weeks: CalendarWeek[] = [];
  for (let start = weekKeyOf(firstOfMonth(month), weekStart); start <= last; start = shiftWeek(start, 1)) {
    const days = weekDaysOf(start, weekStart).filter((day) => showWeekends || !isWeekend(day));
    if (days.some((day) => day.startsWith(month))) weeks.push({ start, days });
  }
  return weeks;
}
