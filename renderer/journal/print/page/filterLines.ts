import { entryDay } from '../../../../shared/time/tradingDay';
import type { TagGroup } from '../../../../shared/trades/tags';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { TagMatch, TradeFilter } from '../../../../shared/trades/tradeFilter';
import { UNNAMED_ACCOUNT } from '../../accountChoices';
import { clockText } from '../../filter/period';
import { rangeLabel } from '../../filter/valueRanges';
import type { PageResultUnit } from '../../resultUnit';
import { simulatedNote } from '../../simulatedNote';

/** What to know of a day's printed trades: whether the filter holds back others, and what is practice money. */
export function dayRemarks(
  day: string,
  trades: readonly StoredTrade[],
  filter: TradeFilter,
  allTrades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[],
  result: PageResultUnit,
): string[] {
  const isFiltered = trades.length < allTrades.filter((trade) => entryDay(trade) === day).length;
  const chosen = ['Only the trades that pass the current filter', ...filterLines(filter, allTrades, tagGroups)];
  const simulated = simulatedNote(trades, result);
  return [...(isFiltered ? chosen : []), ...(simulated ? [simulated] : [])];
}

/**
 * What a filter holds back besides its period: one line, or none. All trades tell the accounts' names: the number of one
 * that the trader renamed must not get on paper because it has no trade there.
 */
export function filterLines(
  filter: TradeFilter,
  allTrades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[],
): string[] {
  const { date, accounts, symbols, side, type, tags, values = [] } = filter;
  const parts: string[] = [];
  if (accounts.length > 0) parts.push(`Accounts: ${accounts.map((name) => shownName(name, allTrades)).join(', ')}`);
  if (symbols.length > 0) parts.push(`Symbols: ${symbols.join(', ')}`);
  if (side !== 'all') parts.push(side === 'long' ? 'Long trades only' : 'Short trades only');
  if (type !== 'all') parts.push(type === 'sim' ? 'Sim trades only' : 'Real trades only');
  if (date.time) parts.push(`Entered ${clockText(date.time)}`);
  if (values.length > 0) parts.push(`Values: ${values.map(rangeLabel).join(', ')}`);
  const strategies = chosenTags(tags.strategies, tags.strategyMatch, tags.noStrategy, tagGroups);
  const items = chosenTags(tags.checklist, tags.checklistMatch, tags.noChecklist, tagGroups);
  if (strategies !== '') parts.push(`Strategies: ${strategies}`);
  if (items !== '') parts.push(`Checklist items: ${items}`);
  return parts.length === 0 ? [] : [parts.join(' · ')];
}

/** "Breakout and Pullback, or none" */
function chosenTags(ids: readonly number[], match: TagMatch, orNone: boolean, groups: readonly TagGroup[]): string {
  const tags = groups.flatMap((group) => group.tags);
  const names = ids.flatMap((id) => tags.find((tag) => tag.id === id)?.name ?? []);
  const named = names.join(match === 'all' ? ' and ' : ' or ');
  return [named, orNone ? 'none' : ''].filter((choice) => choice !== '').join(', or ');
}

function shownName(account: string, allTrades: readonly StoredTrade[]): string {
  const trade = allTrades.find((one) => one.account === account);
  if (!trade) return account;
  const name = trade.accountName || UNNAMED_ACCOUNT;
  return trade.isSim ? `${name} (Sim)` : name;
}
