import { periodicResults } from '../../stats/periodicResults';
import { tradesByDay } from '../../stats/tradesByDay';
import { initialRisk } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { percentile } from '../../values/percentile';

/** The median risk of the trades that have one; null when none has. */
export function usualRisk(trades: readonly StoredTrade[]): number | null {
  const risks = trades
    .map(initialRisk)
    .filter((risk) => risk !== null)
    .sort((a, b) => a - b);
  if (risks.length === 0) return null;
  // Trades stopped at their entry risk nothing; where they are many, nothing would be left to size the others by.
  return (
    percentile(risks, 0.5) ||
    percentile(
      risks.filter((risk) => risk > 0),
      0.5,
    )
  );
}

/** Weekdays without trades for each day with some. */
export function flatPerTradingDay(trades: readonly StoredTrade[]): number {
  const days = tradesByDay(trades).size;
  return days === 0 ? 0 : (periodicResults(trades).length - days) / days;
}
