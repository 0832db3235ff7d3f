import { average } from '../stats/average';
import { findContract, pointValue, twinOf } from '../trades/contracts';
import { hasOwnRisk, riskWithSource } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';

type Position = Pick<StoredTrade, 'symbol' | 'quantity'>;

/**
 * What trades risked where all of them count. Those without a risk are often the worst, so they count at the likely one.
 * A default risk serves only while fewer than `needed` trades have one of their own: it may be any amount.
 */
export function countedRisks(trades: readonly StoredTrade[], needed: number) {
  const servesDefault = trades.filter(hasOwnRisk).length < needed;
  /** Null for a trade without one. */
  const knownRisk = (trade: StoredTrade) => {
    const found = riskWithSource(trade);
    return found && (servesDefault || found.source !== 'default') ? found.risk || null : null;
  };
  const likelyRisk = likelyRiskFrom(trades, trades.map(knownRisk));
  return { servesDefault, knownRisk, riskOf: (trade: StoredTrade) => knownRisk(trade) ?? likelyRisk(trade) };
}

/**
 * What a trade without a risk likely risked: the average risk of a contract of its symbol, by the trades that have one.
 * Where no trade of it has one, that of its micro or full-size contract tells as much; without either, it is the average
 * risk of a trade. Null while no risk is known.
 */
function likelyRiskFrom(
  trades: readonly Position[],
  /** Of each trade, null where it isn't known. */
  risks: readonly (number | null)[],
): (trade: Position) => number | null {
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
  const averageRisk = average(risks.filter((risk) => risk !== null));
  return ({ symbol, quantity }) => {
    const known = bySymbol.has(symbol) ? symbol : (twinOf(symbol) ?? symbol);
    const sum = bySymbol.get(known);
    return sum ? (sum.risk / sum.contracts) * quantity * (sizeOf(symbol) / sizeOf(known)) : averageRisk;
  };
}

/** By which a micro's contracts and those of its full-size market compare. */
function sizeOf(symbol: string): number {
  const spec = findContract(symbol);
  return spec ? pointValue(spec) : 1;
}
