import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';

/**
 * A micro that came in under its full-size symbol is told by its P&L, but not one that was closed where it was entered:
 * that one is what all the account's others under the same symbol are.
 */
export function nameFlatMicros(trades: readonly ImportedTrade[]): void {
  const groups = groupBy(trades, ({ account, contract }) => JSON.stringify([account, contract]));
  for (const group of groups.values()) {
    const [told, ...others] = group.filter(({ grossPnl }) => grossPnl !== 0);
    if (told?.reportedSymbol === undefined || others.some(({ symbol }) => symbol !== told.symbol)) continue;
    const { symbol, reportedSymbol } = told;
    for (const trade of group) Object.assign(trade, { symbol, reportedSymbol });
  }
}
