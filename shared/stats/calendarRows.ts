import { monthWeeks } from '../time/monthWeeks';
import { type WeekStart, weekDaysOf } from '../time/weeks';
import type { ResultUnit } from '../trades/resultUnit';
import type { RMode } from '../trades/risk';
import { type DaySummary, summarize } from './summarize';
import { tintScale } from './tintScale';
import type { TradesByDay } from './tradesByDay';

export type CalendarDay = {
  day: string;
  inMonth: boolean;
  /** Null without trades. */
  summary: DaySummary | null;
  /** How strong the colour of its result is, in percent. */
  tint: number;
};

type CalendarRow = {
  /** The Monday that names the week. */
  week: string;
  /** The days shown; null holds the place of a neighbouring month's day. */
  days: (CalendarDay | null)[];
  /** Of all seven days, shown or not. */
  total: DaySummary;
};

type CalendarChoices = {
  showWeekends: boolean;
  /** Whether the neighbouring months' days are shown. */
  fullWeeks: boolean;
  weekStart: WeekStart;
  rMode: RMode;
  unit: ResultUnit;
};

/** A month as its calendar shows it, week by week. */
export function calendarRows(byDay: TradesByDay, month: string, choices: CalendarChoices): CalendarRow[] {
  const { showWeekends, fullWeeks, weekStart, rMode, unit } = choices;
  const weeks = monthWeeks(month, showWeekends, weekStart).map((week) => ({
    ...week,
    all: weekDaysOf(week.start, weekStart),
  }));
  const isDrawn = (day: string) => fullWeeks || day.startsWith(month);
  const summaries = new Map<string, DaySummary>();
  for (const day of weeks.flatMap(({ all }) => all)) {
    const trades = byDay.get(day);
    if (trades && isDrawn(day)) summaries.set(day, summarize(trades, rMode, unit));
  }
  // A hidden weekend counts too: the tints stay when it is shown.
  const scale = tintScale(
    [...summaries.values()].map(({ result }) => result),
    unit,
  );

  const dayOf = (day: string): CalendarDay => {
    const summary = summaries.get(day) ?? null;
    const tint = Math.round(5 + (11 * Math.abs(summary?.result ?? 0)) / scale);
    return { day, inMonth: day.startsWith(month), summary, tint };
  };
  return weeks.map(({ start, days, all }) => ({
    week: start,
    days: days.map((day) => (isDrawn(day) ? dayOf(day) : null)),
    total: summarize(
      all.flatMap((day) => byDay.get(day) ?? []),
      rMode,
      unit,
    ),
  }));
}
