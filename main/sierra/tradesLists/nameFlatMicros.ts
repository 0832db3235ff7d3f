import { microOf } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';

/** Answers which of two symbols an account is known to have traded. */
export type TradedSymbols = (account: string, fullSize: string, micro: string) => readonly string[];

/**
 * A micro that came in under its full-size symbol is told by its P&L, but not one that was closed where it was entered:
 * that one is what all the account's others under the same symbol are, or else all that the journal knows of the account.
 */
export function nameFlatMicros(trades: readonly ImportedTrade[], tradedSymbols: TradedSymbols): void {
  const groups = groupBy(trades, ({ account, contract }) => JSON.stringify([account, contract]));
  for (const group of groups.values()) {
    const flat = group.filter(({ grossPnl }) => grossPnl === 0);
    const { account, symbol: fullSize = '' } = flat[0] ?? {};
    const micro = microOf(fullSize)?.root;
    if (account === undefined || micro === undefined) continue;
    const told = group.filter(({ grossPnl }) => grossPnl !== 0).map(({ symbol }) => symbol);
    const traded = new Set(told.length > 0 ? told : tradedSymbols(account, fullSize, micro));
    if (!traded.has(micro) || traded.size > 1) continue;
    for (const trade of flat) Object.assign(trade, { symbol: micro, reportedSymbol: fullSize });
  }
}
