import type { PeriodKind } from '../../shared/edge/periodSummaries';
import { addDays } from '../../shared/time/tradingDay';
import { isWeekend } from '../../shared/time/weekdays';
import type { WeekStart } from '../../shared/time/weeks';
import type { DateFilter, TradeFilter } from '../../shared/trades/tradeFilter';
import { dateBounds, datedLabel, isWithin } from '../journal/filter/period';

/** The page's filter for one of its periods: what the two have in common, since the filter may cut the period short. */
export function reportFilter(filter: TradeFilter, key: string, kind: PeriodKind, weekStart: WeekStart): TradeFilter {
  const { from, to } = boundsOf(key, kind, weekStart);
  const page = dateBounds(filter.date, weekStart);
  const first = page.from !== undefined && page.from > from ? page.from : from;
  const last = page.to !== undefined && page.to < to ? page.to : to;
  const isWhole = first === from && last === to;
  return {
    ...filter,
    date: { ...filter.date, preset: isWhole ? kind : 'custom', anchor: from, from: first, to: last },
  };
}

/** Whether the page's filter leaves out a day of the period on which there could have been trades. */
export function isCut(date: DateFilter, key: string, kind: PeriodKind, weekStart: WeekStart, today: string): boolean {
  const page = dateBounds(date, weekStart);
  const { from, to } = boundsOf(key, kind, weekStart);
  for (let day = from; day <= to && day <= today; day = addDays(day, 1)) {
    if (!isWeekend(day) && !isWithin(day, page)) return true;
  }
  return false;
}

/** Whether the period isn't over yet. */
export function isRunning(key: string, kind: PeriodKind, weekStart: WeekStart, today: string): boolean {
  return isWithin(today, boundsOf(key, kind, weekStart));
}

/** Why there is no older and no newer period to go to. */
export function endTexts(
  date: DateFilter,
  kind: PeriodKind,
  weekStart: WeekStart,
  today: string,
): { oldest: string; newest: string } {
  const { from, to } = dateBounds(date, weekStart);
  const filtered = `The filter shows only ${datedLabel(date, weekStart).replace('Week', 'the week')}`;
  return {
    oldest: from === undefined ? `This is the oldest ${kind}` : filtered,
    newest: to === undefined || to >= today ? `This is the newest ${kind}` : filtered,
  };
}

function boundsOf(key: string, kind: PeriodKind, weekStart: WeekStart): { from: string; to: string } {
  const anchor = kind === 'month' ? `${key}-01` : key;
  const { from = anchor, to = anchor } = dateBounds({ preset: kind, anchor, from: anchor, to: anchor }, weekStart);
  return { from, to };
}
