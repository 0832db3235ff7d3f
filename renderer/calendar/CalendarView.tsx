/*
 * Lays out the calendar page as a grid of boxes that share one month and one map of trades by day.
 * The month is not state of its own: it is worked out from the filter's date, so stepping in the
 * calendar or picking a month in the heatmap writes a new date to the filter, and the next render
 * brings the month back to every box that shows it. Clicks on days and weeks lead to the pop-ups,
 * which are drawn beside the grid.
 */
import { useCallback, useMemo } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import { tradesByDay } from '../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../shared/trades/trade';
import { calendarMonth, monthFilter } from '../journal/calendarMonth';
import { monthLabel } from '../journal/dateLabels';
import type { PageProps } from '../journal/pageProps';
import { useShownWeekends } from '../journal/useShownWeekends';
import { Switch } from '../kit/choices/Switch';
import { useDisplay } from '../kit/display/DisplayProvider';
import { PaneGrid } from '../kit/grid/PaneGrid';
import { useArrangedLayout } from '../kit/grid/useArrangedLayout';
import { CALENDAR_LAYOUT, CALENDAR_PANES, type CalendarBoxId } from './calendarLayout';
import { MonthCalendar } from './MonthCalendar';
import { MonthStats } from './MonthStats';
import type { MonthFigureId } from './monthFigureIds';
import { useDayPopups } from './sessions/useDayPopups';
import { useMonthCompliance } from './useMonthCompliance';
import { YearHeatmapPane } from './YearHeatmapPane';
import { YearlyPerformance } from './YearlyPerformance';

type CalendarViewProps = PageProps & { trades: readonly StoredTrade[]; accounts: readonly Account[] };

export function CalendarView(props: CalendarViewProps) {
  const { trades, accounts, allTrades, filter, onFilterChange, today, customizing, onCustomizingChange } = props;
  const { weekStart } = useDisplay();
  const [showWeekends, setShowWeekends] = useShownWeekends();
  const { layout, setLayout, arranging } = useArrangedLayout(CALENDAR_LAYOUT);

  const byDay = useMemo(() => tradesByDay(trades), [trades]);
  // Day keys written year first sort as text in the order of time, so the last one is the latest.
  // It is undefined when no trade passes the filter.
  const latestDay = useMemo(() => [...byDay.keys()].sort().at(-1), [byDay]);
  const month = calendarMonth(filter.date, latestDay, today, weekStart);
  const popups = useDayPopups(byDay);
  // Takes allTrades with the filter's accounts, not the trades that the boxes draw, so the limits
  // are not judged by what the rest of the filter lets through.
  const compliance = useMonthCompliance(accounts, allTrades, filter.accounts, month);

  // The calendar's arrows pass the month on show with a step of -1 or 1; the heatmap passes just
  // the month picked, which the default step of 0 leaves as it is. The function stays the same
  // until the filter or its setter changes.
  const showMonth = useCallback(
    (from: string, step = 0) => onFilterChange({ ...filter, date: monthFilter(filter.date, from, step) }),
    [filter, onFilterChange],
  );

  function setFigureHidden(figure: MonthFigureId, hidden: boolean): void {
    // Taking the figure out first keeps it from being listed twice: with a and b hidden, hiding a
    // again gives b, a, and showing a gives b.
    const others = layout.hiddenFigures.filter((id) => id !== figure);
    setLayout({ ...layout, hiddenFigures: hidden ? [...others, figure] : others });
  }

  // PaneGrid gets this function as its child and draws a box from its id. A new id in
  // CalendarBoxId needs a case here as well as its place in the layout.
  const pane = (id: CalendarBoxId) => {
    switch (id) {
      case 'calendar':
        return (
          <MonthCalendar
            month={month}
            onStep={(step) => showMonth(month, step)}
            byDay={byDay}
            today={today}
            showWeekends={showWeekends}
            onOpenTrades={popups.openTrades}
            onOpenSession={popups.openSession}
            notedDays={popups.notedDays}
            onOpenWeek={popups.openWeek}
            notedWeeks={popups.notedWeeks}
            tools={
              <label className="muted">
                Weekends
                <Switch label="Show weekends" checked={showWeekends} onChange={setShowWeekends} />
              </label>
            }
          />
        );
      case 'figures':
        return (
          <MonthStats
            month={month}
            byDay={byDay}
            today={today}
            onOpenDay={popups.openTrades}
            compliance={compliance}
            editing={customizing}
            hiddenFigures={layout.hiddenFigures}
            onFigureHiddenChange={setFigureHidden}
          />
        );
      case 'heatmap':
        return (
          <YearHeatmapPane
            period={`12 months to ${monthLabel(month)}`}
            byDay={byDay}
            lastMonth={month}
            currentMonth={month}
            showWeekends={showWeekends}
            onOpenDay={popups.openTrades}
            onOpenMonth={showMonth}
          />
        );
      case 'yearly':
        return <YearlyPerformance trades={trades} today={today} />;
    }
  };

  return (
    <>
      <PaneGrid
        name="Calendar"
        panes={CALENDAR_PANES}
        boxes={layout.boxes}
        onBoxesChange={(boxes) => setLayout({ ...layout, boxes })}
        arranging={arranging}
        customizing={customizing}
        onCustomizingChange={onCustomizingChange}
      >
        {pane}
      </PaneGrid>
      {popups.popup}
    </>
  );
}
