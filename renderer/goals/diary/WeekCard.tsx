/*
 * Shows a week's note in the same EntryCard as a day, without tools or items. Label, days and
 * trades are all worked out with the same weekStart, so that they cover the same week.
 */
import { useMemo } from 'react';
import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import { weekTrades } from '../../../shared/stats/weekTrades';
import { weekDaysOf } from '../../../shared/time/weeks';
import type { WeeklyNote } from '../../../shared/trades/sessions';
import { weekLabel } from '../../journal/dateLabels';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { EntryCard } from './EntryCard';

type WeekCardProps = { note: WeeklyNote; days: TradesByDay; onOpen: () => void };

export function WeekCard({ note: { week, notes }, days, onOpen }: WeekCardProps) {
  const { weekStart } = useDisplay();
  // Memoized so that PeriodNumbers gets the same array until the week or the trades change, and
  // needn't sum up again.
  const trades = useMemo(() => weekTrades(days, week, weekStart), [week, weekStart, days]);
  return (
    <EntryCard
      title={weekLabel(week, weekStart)}
      kind="Week"
      hint="Open this week's notes"
      onOpen={onOpen}
      days={weekDaysOf(week, weekStart)}
      trades={trades}
      notes={notes}
    />
  );
}
