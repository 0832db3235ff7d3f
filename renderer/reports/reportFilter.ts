import type { PeriodKind } from '../../shared/edge/periodSummaries';
import type { WeekStart } from '../../shared/time/weeks';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { dateBounds } from '../journal/filter/period';

/** The page's filter for one of its periods: what the two have in common, since the filter may cut the period short. */
export function reportFilter(filter: TradeFilter, key: string, kind: PeriodKind, weekStart: WeekStart): TradeFilter {
  const anchor = kind === 'month' ? `${key}-01` : key;
  const { from = anchor, to = anchor } = dateBounds({ preset: kind, anchor, from: anchor, to: anchor }, weekStart);
  const page = dateBounds(filter.date, weekStart);
  const first = page.from !== undefined && page.from > from ? page.from : from;
  const last = page.to !== undefined && page.to < to ? page.to : to;
  const isWhole = first === from && last === to;
  return { ...filter, date: { ...filter.date, preset: isWhole ? kind : 'custom', anchor, from: first, to: last } };
}
