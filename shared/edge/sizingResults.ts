import { average } from '../stats/average';
import { netPnl, toR } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { countedRisks } from './countedRisks';

/**
 * What every trade made in R, after commissions: that is what is left of a stake, whichever R the trader looks at. A
 * default risk serves only while fewer than `needed` trades have one of their own.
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
  const { servesDefault, knownRisk, riskOf } = countedRisks(trades, needed);
  const counted = trades.map(riskOf);
  return {
    results: trades.flatMap((trade, place) => toR(netPnl(trade), counted[place]) ?? []),
    measured: trades.filter(knownRisk).length,
    servesDefault,
    averageRisk: average(counted.filter((risk) => risk !== null)),
  };
}
