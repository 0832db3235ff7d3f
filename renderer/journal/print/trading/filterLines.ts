/*
 * Puts the active parts of a trade filter into words and joins them to one line. Parts that hold
 * nothing back are skipped, and the period is left to the caller.
 */
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { TradeFilter } from '../../../../shared/trades/tradeFilter';
import { clockText } from '../../filter/period';
import { isTagFilterActive } from '../../filter/tagFilter';
import { rangeLabel } from '../../filter/valueRanges';

/** What a filter holds back besides its period: one line, or none. */
export function filterLines(filter: TradeFilter, trades: readonly StoredTrade[]): string[] {
  // `values` may be absent from a filter and then counts as empty.
  const { date, accounts, symbols, side, type, tags, values = [] } = filter;
  const parts: string[] = [];
  if (accounts.length > 0) parts.push(`Accounts: ${accounts.map((name) => shownName(name, trades)).join(', ')}`);
  if (symbols.length > 0) parts.push(`Symbols: ${symbols.join(', ')}`);
  if (side !== 'all') parts.push(side === 'long' ? 'Long trades only' : 'Short trades only');
  if (type !== 'all') parts.push(type === 'sim' ? 'Sim trades only' : 'Real trades only');
  if (date.time) parts.push(`Entered ${clockText(date.time)}`);
  if (values.length > 0) parts.push(`Values: ${values.map(rangeLabel).join(', ')}`);
  // Says only that tags are filtered, without naming them.
  if (isTagFilterActive(tags)) parts.push('Strategy or checklist filters applied');
  return parts.length === 0 ? [] : [parts.join(' · ')];
}

function shownName(account: string, trades: readonly StoredTrade[]): string {
  // The first trade of the account supplies the name; without such a trade or name, the account's
  // own identifier is shown.
  return trades.find((trade) => trade.account === account)?.accountName ?? account;
}
