/*
 * Builds the dashboard's calendar panes and the pop-up that goes with them. Trades of any date are
 * grouped by day once; the month, the heatmap and the pop-ups share that grouping, while the
 * yearly pane takes the trades themselves. The month on show is the filter's month moved by a
 * number of steps kept here. Each pane is memoized as an element, so React can skip it while its
 * inputs stay the same.
 */
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { tradesByDay } from '../../shared/stats/tradesByDay';
import { shiftMonth } from '../../shared/time/months';
import type { StoredTrade } from '../../shared/trades/trade';
import { MonthCalendar } from '../calendar/MonthCalendar';
import { useDayPopups } from '../calendar/sessions/useDayPopups';
import { YearHeatmapPane } from '../calendar/YearHeatmapPane';
import { YearlyPerformance } from '../calendar/YearlyPerformance';
import { calendarMonth } from '../journal/calendarMonth';
import type { PageProps } from '../journal/pageProps';
import { useShownWeekends } from '../journal/useShownWeekends';
import { useDisplay } from '../kit/display/DisplayProvider';
import type { CalendarPaneId } from './paneIds';

type Calendars = { panes: Record<CalendarPaneId, ReactNode>; popup: ReactNode };

/**
 * One shared array, so a missing tradesAnyDate gives the same reference on each render. A fresh []
 * would make the memos that depend on trades run every time.
 */
const NO_TRADES: readonly StoredTrade[] = [];

/** The calendars look beyond the filter's period, and open days, sessions and weeks in pop-ups of their own. */
export function useCalendarPanes({ tradesAnyDate, filter, today }: PageProps): Calendars {
  const trades = tradesAnyDate ?? NO_TRADES;
  const { weekStart } = useDisplay();
  const [showWeekends] = useShownWeekends();
  const byDay = useMemo(() => tradesByDay(trades), [trades]);
  // The last key in text order, or undefined when there are no trades.
  const latestDay = useMemo(() => [...byDay.keys()].sort().at(-1), [byDay]);
  const { popup, ...days } = useDayPopups(byDay);

  // Leafing through the months leaves the filter alone, and holds while the filter points at the same month.
  const filterMonth = calendarMonth(filter.date, latestDay, today, weekStart);
  // from holds the month that the steps were counted from. With the filter on May, two steps back
  // show March; once the filter moves to August, from no longer matches and the steps count as 0
  // in that same render, with no effect to reset them.
  const [stepped, setStepped] = useState({ from: filterMonth, months: 0 });
  const months = stepped.from === filterMonth ? stepped.months : 0;
  // Adds to the steps in force, not to the stored ones, so the first step after the filter moved
  // counts from 0.
  const step = useCallback(
    (by: number) => setStepped({ from: filterMonth, months: months + by }),
    [filterMonth, months],
  );

  // Taken out one by one for the dependency lists: days is a new object on each render and would
  // defeat the memos.
  const { openTrades, openSession, openWeek, notedDays, notedWeeks } = days;
  const calendar = useMemo(
    () => (
      <MonthCalendar
        compact
        month={shiftMonth(filterMonth, months)}
        onStep={step}
        byDay={byDay}
        today={today}
        showWeekends={showWeekends}
        onOpenTrades={openTrades}
        onOpenSession={openSession}
        notedDays={notedDays}
        onOpenWeek={openWeek}
        notedWeeks={notedWeeks}
      />
    ),
    [filterMonth, months, step, byDay, today, showWeekends, openTrades, openSession, notedDays, openWeek, notedWeeks],
  );
  const yearHeatmap = useMemo(
    () => (
      <YearHeatmapPane
        high
        period="last 12 months"
        byDay={byDay}
        lastMonth={today.slice(0, 7)}
        showWeekends={showWeekends}
        onOpenDay={openTrades}
      />
    ),
    [byDay, today, showWeekends, openTrades],
  );
  const yearly = useMemo(() => <YearlyPerformance trades={trades} today={today} />, [trades, today]);
  // The record stays the same while its three panes do. The pop-up is returned beside it, outside
  // the memo.
  const panes = useMemo(() => ({ calendar, yearHeatmap, yearly }), [calendar, yearHeatmap, yearly]);
  return { panes, popup };
}
