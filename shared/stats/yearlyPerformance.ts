/*
 * Builds a table of years with their twelve months. The trades are grouped once by the month of
 * their trading day; each month then looks up its group, and a year joins the lists of its months.
 * The year is summarized from those trades themselves, not from the summaries of its months.
 */
import { MONTH_NAMES } from '../time/months';
import { entryDay } from '../time/tradingDay';
import type { ResultUnit } from '../trades/resultUnit';
import type { RMode } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { isWholeNumber } from '../values/checks';
import { groupBy } from '../values/groupBy';
import { type DaySummary, summarize } from './summarize';

export const MAX_YEARS = 50;
export type YearCount = number | 'all';

export function isYearCount(value: unknown): value is YearCount {
  return value === 'all' || isWholeNumber(value, 1, MAX_YEARS);
}

/** A month or a year and what it came to; null without trades. */
export type PeriodSummary = { period: string; trades: StoredTrade[]; summary: DaySummary | null };
/** Twelve months from January on. */
export type YearRow = PeriodSummary & { months: PeriodSummary[] };

/** The last years up to this one, newest first; a year without trades has its row too. */
export function yearlyPerformance(
  trades: readonly StoredTrade[],
  rMode: RMode,
  unit: ResultUnit,
  thisYear: number,
  count: YearCount,
): YearRow[] {
  // The keys have the form YYYY-MM and must match the text put together for each month below,
  // hence the padding there.
  const byMonth = groupBy(trades, (trade) => entryDay(trade).slice(0, 7));
  const summed = (period: string, list: StoredTrade[]): PeriodSummary => ({
    period,
    trades: list,
    summary: list.length === 0 ? null : summarize(list, rMode, unit),
  });
  const first = firstYear([...byMonth.keys()], thisYear, count);
  const rows: YearRow[] = [];
  // Trades of a later year stay in the groups but are never looked up, so they count nowhere.
  for (let year = thisYear; year >= first; year -= 1) {
    const months = MONTH_NAMES.map((_, place) => {
      const month = `${year}-${String(place + 1).padStart(2, '0')}`;
      return summed(month, byMonth.get(month) ?? []);
    });
    const ofYear = months.flatMap((month) => month.trades);
    rows.push({ ...summed(String(year), ofYear), months });
  }
  return rows;
}

function firstYear(months: readonly string[], thisYear: number, count: YearCount): number {
  // This year is one of those counted: 2 years up to 2025 begin with 2025 - 2 + 1 = 2024.
  if (count !== 'all') return thisYear - count + 1;
  // With this year among the candidates, the result is never later than it: without trades, or
  // with later ones alone, this year still gets its row. Without it, an empty list would give
  // Infinity and no rows.
  return Math.min(thisYear, ...months.map((month) => Number(month.slice(0, 4))));
}
