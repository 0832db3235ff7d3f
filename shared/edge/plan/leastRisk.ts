import { type ContractSpec, findContract, microOf } from '../../trades/contracts';
import { riskWithSource } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';

/**
 * The risk from which on most of the trades could be taken with one contract, or one micro where there is one. Null
 * unless every trade has a stop or a typed risk: a default risk says nothing of what a trade could lose.
 */
export function leastRisk(trades: readonly StoredTrade[]): number | null {
  const risks = new Float64Array(trades.length);
  for (const [place, trade] of trades.entries()) {
    const found = riskWithSource(trade);
    if (!found || found.source === 'default' || !(found.risk > 0)) return null;
    risks[place] = (found.risk / trade.quantity) * microShare(trade.symbol);
  }
  return risks.sort()[Math.floor(trades.length / 2)] ?? null;
}

/** What a micro moves of its full-size contract; 1 for a symbol without one. */
function microShare(symbol: string): number {
  const [spec, micro] = [findContract(symbol), microOf(symbol)];
  return spec && micro ? pointValue(micro) / pointValue(spec) : 1;
}

function pointValue({ tickSize, tickValue }: ContractSpec): number {
  return tickValue / tickSize;
}
