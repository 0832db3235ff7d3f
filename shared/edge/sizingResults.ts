import { average } from '../stats/average';
import { findContract, pointValue, twinOf } from '../trades/contracts';
import { hasOwnRisk, initialRisk, netPnl, toR } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';

/**
 * What every trade made in R, after commissions: that is what is left of a stake, whichever R the trader looks at. Those
 * without a risk are often the worst, so they count at the average risk of a contract of their symbol. Where no trade of
 * it has one, that of its micro or full-size contract tells as much; without either, it is the average risk of a trade.
 * A default risk serves only while fewer than `needed` trades have one of their own: it may be any amount.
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
} {
  const hasOwn = trades.map(hasOwnRisk);
  const servesDefault = hasOwn.filter(Boolean).length < needed;
  const risks = trades.map((trade, place) => (servesDefault || hasOwn[place] ? initialRisk(trade) || null : null));
  const known = risks.filter((risk) => risk !== null);
  const bySymbol = new Map<string, { risk: number; contracts: number }>();
  for (const [place, { symbol, quantity }] of trades.entries()) {
    const risk = risks[place];
    if (!risk) continue;
    const contracts = quantity * sizeOf(symbol);
    const sum = bySymbol.get(symbol);
    if (sum) {
      sum.risk += risk;
      sum.contracts += contracts;
    } else {
      bySymbol.set(symbol, { risk, contracts });
    }
  }
  const averageRisk = average(known);
  const likelyRisk = ({ symbol, quantity }: StoredTrade) => {
    const sum = bySymbol.get(symbol) ?? bySymbol.get(twinOf(symbol) ?? symbol);
    return sum ? (sum.risk / sum.contracts) * quantity * sizeOf(symbol) : averageRisk;
  };
  const results = trades.flatMap((trade, place) => toR(netPnl(trade), risks[place] ?? likelyRisk(trade)) ?? []);
  return { results, measured: known.length, servesDefault };
}

/** By which a micro's contracts and those of its full-size market can be added up. */
function sizeOf(symbol: string): number {
  const spec = findContract(symbol);
  return spec ? pointValue(spec) : 1;
}
