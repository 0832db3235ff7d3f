/*
 * Joins the trades of the days whose key begins with the month.
 */
import type { StoredTrade } from '../trades/trade';
import type { TradesByDay } from './tradesByDay';

export function monthTrades(byDay: TradesByDay, month: string): StoredTrade[] {
  return [...byDay].flatMap(([day, trades]) => (day.startsWith(month) ? trades : []));
}
