import { emptyTagFilter, type TradeFilter } from '../../../shared/trades/tradeFilter';
import { isRecord } from '../../../shared/values/checks';
import { isTagFilterActive } from './tagFilter';

/** Every trade. */
export function emptyFilter(today: string): TradeFilter {
  return {
    date: { preset: 'all', anchor: today, from: today, to: today },
    accounts: [],
    symbols: [],
    side: 'all',
    type: 'all',
    tags: emptyTagFilter(),
  };
}

export function isFilterActive(filter: TradeFilter): boolean {
  const { date, accounts, type } = filter;
  return date.preset !== 'all' || accounts.length > 0 || type !== 'all' || cutsDays(filter);
}

/** Whether it may leave out some of the trades that were made on a day in one account. */
export function cutsDays({ date, symbols, side, tags, values = [] }: TradeFilter): boolean {
  return (
    date.time !== undefined || symbols.length > 0 || side !== 'all' || isTagFilterActive(tags) || values.length > 0
  );
}

/** The same filter for any day; its time of day still holds. */
export function withAnyDate(filter: TradeFilter): TradeFilter {
  return { ...filter, date: { ...filter.date, preset: 'all', anchor: '', from: '', to: '' } };
}

/** Brings a filter that an earlier version stored up to today's shape. */
export function upgradeStoredFilter(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  if (!('tags' in stored)) return { ...stored, tags: emptyTagFilter() };
  if (!isRecord(stored.tags) || 'strategyMatch' in stored.tags) return stored;
  return { ...stored, tags: { ...stored.tags, strategyMatch: 'any' } };
}
