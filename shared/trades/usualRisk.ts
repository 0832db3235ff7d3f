import { roundCents } from '../values/money';
import { percentile } from '../values/percentile';
import { microShare } from './contracts';
import { initialRisk } from './risk';
import type { StoredTrade } from './trade';

/** The median risk of the trades that have one; null when none has. */
export function usualRisk(trades: readonly StoredTrade[]): number | null {
  return medianRisk(trades.map(initialRisk));
}

/** The lowest risk at which most trades are still one contract, a micro where there is one; null when none has a risk. */
export function leastRisk(trades: readonly StoredTrade[]): number | null {
  return medianRisk(trades.map(riskOfOneContract));
}

function riskOfOneContract(trade: StoredTrade): number | null {
  const risk = initialRisk(trade);
  return risk === null ? null : (risk / trade.quantity) * microShare(trade.symbol);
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
