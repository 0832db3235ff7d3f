/*
 * Sums trades by the weekday of their trading day, with one slot per weekday that is filled in a
 * single pass before the days to show are picked.
 */
import { entryWeekday } from '../time/entryTime';
import { shownWeekdays, WEEKDAY_LABELS } from '../time/weekdays';
import type { WeekStart } from '../time/weeks';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import type { ValueFunction } from './valueFunction';

type WeekdayTotal = { label: (typeof WEEKDAY_LABELS)[number]; total: number; trades: number };

export function weekdayTotals(
  trades: readonly StoredTrade[],
  value: ValueFunction = netPnl,
  start: WeekStart = 'monday',
): WeekdayTotal[] {
  // The place in this list is the weekday's number, so the labels must begin with Sunday, which
  // entryWeekday counts as 0.
  const totals: WeekdayTotal[] = WEEKDAY_LABELS.map((label) => ({ label, total: 0, trades: 0 }));
  for (const trade of trades) {
    const weekday = totals[entryWeekday(trade)];
    if (!weekday) continue;
    weekday.total = roundSum(weekday.total + value(trade));
    weekday.trades += 1;
  }
  // Asks for the number of trades and not for the total, since a day whose trades cancel out to 0
  // was still traded.
  return shownWeekdays(start, (weekday) => (totals[weekday]?.trades ?? 0) > 0)
    .flatMap((weekday) => totals[weekday] ?? [])
    .map((weekday) => ({ ...weekday, total: roundCents(weekday.total) }));
}
