import { type WeekStart, weekDaysOf } from '../time/weeks';
import type { StoredTrade } from '../trades/trade';
import type { TradesByDay } from './tradesByDay';

/** Takes the Monday that names the week. */
export function weekTrades(byDay: TradesByDay, week: string, weekStart: WeekStart): StoredTrade[] {
  return weekDaysOf(week, weekStart).flatMap((day) => byDay.get(day) ?? []);
}
