import { average } from '../stats/average';
import { initialRisk, netPnl, toR } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';

/**
 * What every trade made in R, after commissions: that is what is left of a stake, whichever R the trader looks at. Those
 * without a risk are often the worst, so they count at the average risk of a contract of their symbol, or at that of a
 * trade where no trade of the symbol has one.
 */
export function sizingResults(trades: readonly StoredTrade[]): {
  results: number[];
  /** Trades with a risk of their own. */
  measured: number;
} {
  const risks = trades.map((trade) => initialRisk(trade) || null);
  const known = risks.filter((risk) => risk !== null);
  const bySymbol = new Map<string, { risk: number; contracts: number }>();
  for (const [place, { symbol, quantity }] of trades.entries()) {
    const risk = risks[place];
    if (!risk) continue;
    const sum = bySymbol.get(symbol);
    if (sum) {
      sum.risk += risk;
      sum.contracts += quantity;
    } else {
      bySymbol.set(symbol, { risk, contracts: quantity });
    }
  }
  const usualRisk = average(known);
  const likelyRisk = ({ symbol, quantity }: StoredTrade) => {
    const sum = bySymbol.get(symbol);
    return sum ? (sum.risk / sum.contracts) * quantity : usualRisk;
  };
  const results = trades.flatMap((trade, place) => toR(netPnl(trade), risks[place] ?? likelyRisk(trade)) ?? []);
  return { results, measured: known.length };
}
