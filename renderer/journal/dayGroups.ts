import { tradesByDay } from '../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../shared/trades/trade';
import { group, type TradeGroup } from '../../shared/trades/tradeGroup';
import { longDate } from './dateLabels';

/** A group for each trading day that has trades, first day first. */
export function dayGroups(trades: readonly StoredTrade[]): TradeGroup[] {
  const byDay = tradesByDay(trades);
  return [...byDay.keys()].sort().map((day) => group(longDate(day), byDay.get(day) ?? []));
}
