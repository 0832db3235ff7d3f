import { entryWeekday } from '../entryTime';
import { roundCents } from '../money';
import { netPnl } from '../risk';
import type { StoredTrade } from '../trade';
import { shownWeekdays, WEEKDAY_LABELS } from '../weekdays';
import type { WeekStart } from '../weeks';
import type { ValueFunction } from './valueFunction';

export type WeekdayTotal = { label: (typeof WEEKDAY_LABELS)[number]; total: number; trades: number };

export function weekdayTotals(
  trades: readonly StoredTrade[],
  value: ValueFunction = netPnl,
  start: WeekStart = 'monday',
): WeekdayTotal[] {
  const totals: WeekdayTotal[] = WEEKDAY_LABELS.map((label) => ({ label, total: 0, trades: 0 }));
  for (const trade of trades) {
    const weekday = totals[entryWeekday(trade)];
    if (!weekday) continue;
    weekday.total = roundCents(weekday.total + value(trade));
    weekday.trades += 1;
  }
  return shownWeekdays(start, (weekday) => (totals[weekday]?.trades ?? 0) > 0).flatMap(
    (weekday) => totals[weekday] ?? [],
  );
}
