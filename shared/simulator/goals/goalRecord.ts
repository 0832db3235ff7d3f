import { fullSizeContracts } from '../../prop/contractLimit';
import { periodicResults } from '../../stats/periodicResults';
import { tradesByDay } from '../../stats/tradesByDay';
import { microOf } from '../../trades/contracts';
import { initialRisk } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';
import { percentile } from '../../values/percentile';

/** The median risk of the trades that have one; null when none has. */
export function usualRisk(trades: readonly StoredTrade[]): number | null {
  return medianRisk(trades.map(initialRisk));
}

/** The lowest risk at which most trades are still one contract, a micro where there is one. */
export function leastRisk(trades: readonly StoredTrade[]): number {
  return medianRisk(trades.map(riskOfOneContract)) ?? 0;
}

function riskOfOneContract(trade: StoredTrade): number | null {
  const { symbol, quantity } = trade;
  const micro = microOf(symbol);
  const risk = initialRisk(trade);
  return risk === null ? null : (risk / quantity) * (micro ? fullSizeContracts(micro.root, 1) : 1);
}

function medianRisk(all: readonly (number | null)[]): number | null {
  const risks = all.filter((risk) => risk !== null).sort((a, b) => a - b);
  if (risks.length === 0) return null;
  // Trades stopped at their entry risk nothing; where they are many, nothing would be left to size the others by.
  return roundCents(
    percentile(risks, 0.5) ||
      percentile(
        risks.filter((risk) => risk > 0),
        0.5,
      ),
  );
}

/** Weekdays without trades for each day with some. */
export function flatPerTradingDay(trades: readonly StoredTrade[]): number {
  const days = tradesByDay(trades).size;
  return days === 0 ? 0 : (periodicResults(trades).length - days) / days;
}
