import { average } from '../stats/average';
import { hasOwnRisk, initialRisk, netPnl, toR } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { likelyRiskFrom } from './likelyRisk';

/**
 * What every trade made in R, after commissions: that is what is left of a stake, whichever R the trader looks at. Those
 * without a risk are often the worst, so they count at the likely one. A default risk serves only while fewer than
 * `needed` trades have one of their own: it may be any amount.
 */
export function sizingResults(
  trades: readonly StoredTrade[],
  needed: number,
): {
  results: number[];
  /** Trades with a risk. */
  measured: number;
  /** The results are in R of the default risk, which may be any amount. */
  servesDefault: boolean;
  /** What a trade had at stake, in money. */
  averageRisk: number | null;
} {
  const hasOwn = trades.map(hasOwnRisk);
  const servesDefault = hasOwn.filter(Boolean).length < needed;
  const risks = trades.map((trade, place) => (servesDefault || hasOwn[place] ? initialRisk(trade) || null : null));
  const likelyRisk = likelyRiskFrom(trades, risks);
  const counted = trades.map((trade, place) => risks[place] ?? likelyRisk(trade));
  return {
    results: trades.flatMap((trade, place) => toR(netPnl(trade), counted[place]) ?? []),
    measured: risks.filter((risk) => risk !== null).length,
    servesDefault,
    averageRisk: average(counted.filter((risk) => risk !== null)),
  };
}
