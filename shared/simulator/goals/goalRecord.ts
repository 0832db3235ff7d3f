import { periodicResults } from '../../stats/periodicResults';
import { tradesByDay } from '../../stats/tradesByDay';
import type { StoredTrade } from '../../trades/trade';

/** Weekdays without trades for each day with some. */
export function flatPerTradingDay(trades: readonly StoredTrade[]): number {
  const days = tradesByDay(trades).size;
  return days === 0 ? 0 : (periodicResults(trades).length - days) / days;
}
