import { microOf } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { TradedSymbols } from '../../store/trades/tradedSymbols';

/**
 * A micro that came in under its full-size symbol is told by its P&L, but not one that was closed where it was entered:
 * that one is what all the account's others under the same symbol are, or else all that the journal knows of the account,
 * unless the file names the account's micros as such.
 */
export function nameFlatMicros(trades: readonly ImportedTrade[], tradedSymbols: TradedSymbols): void {
  const groups = groupBy(trades, ({ account, contract }) => JSON.stringify([account, contract]));
  for (const group of groups.values()) {
    const flat = group.filter(({ grossPnl }) => grossPnl === 0);
    const { account, symbol: fullSize = '' } = flat[0] ?? {};
    const micro = microOf(fullSize)?.root;
    if (account === undefined || micro === undefined) continue;
    const told = group.filter(({ grossPnl }) => grossPnl !== 0).map(({ symbol }) => symbol);
    const isNamed = (trade: ImportedTrade) =>
      trade.account === account && trade.symbol === micro && trade.reportedSymbol === undefined;
    if (told.length === 0 && !trades.some(isNamed)) told.push(...tradedSymbols(account, fullSize, micro));
    const traded = new Set(told);
    if (!traded.has(micro) || traded.size > 1) continue;
    for (const trade of flat) Object.assign(trade, { symbol: micro, reportedSymbol: fullSize });
  }
}
