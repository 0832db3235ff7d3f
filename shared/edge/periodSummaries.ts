import { sumCents, sumOf } from '../stats/average';
import { bestAndWorstDay } from '../stats/bestAndWorstDay';
import { byExitTime } from '../stats/byExitTime';
import type { DayResult } from '../stats/dailyResults';
import { type PerformanceStats, performanceStats } from '../stats/performanceStats';
import { tradesByDay } from '../stats/tradesByDay';
import type { ValueFunction } from '../stats/valueFunction';
import { entryDay } from '../time/tradingDay';
import { type WeekStart, weekKeyOf } from '../time/weeks';
import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';
import { groupBy } from '../values/groupBy';
import { roundCents } from '../values/money';

export type PeriodKind = 'month' | 'week';

export type PeriodDay = DayResult & { trades: number };

type PeriodFigures = Pick<
  PerformanceStats,
  'winRate' | 'profitFactor' | 'expectancy' | 'averageWinner' | 'averageLoser' | 'maxDrawdown'
>;

/** A month or a week of trades. */
export type PeriodSummary = PeriodFigures & {
  /** YYYY-MM, or the Monday that names the week. */
  key: string;
  /** In exit order. */
  trades: StoredTrade[];
  /** Of winners and losers; breakeven trades add nothing. */
  net: number;
  days: PeriodDay[];
  winningDays: number;
  losingDays: number;
  /** Null unless a day ended with a gain. */
  bestDay: PeriodDay | null;
  /** Null unless a day ended with a loss. */
  worstDay: PeriodDay | null;
  /** The period before it that has trades, with the sum of all their results. */
  previous: { key: string; net: number } | null;
};

export function periodKeyOf(day: string, kind: PeriodKind, weekStart: WeekStart): string {
  return kind === 'month' ? day.slice(0, 7) : weekKeyOf(day, weekStart);
}

/** The periods that have trades, newest first. */
export function periodSummaries(
  trades: readonly StoredTrade[],
  kind: PeriodKind,
  weekStart: WeekStart,
  value: ValueFunction,
): PeriodSummary[] {
  const periods = groupBy(trades, (trade) => periodKeyOf(entryDay(trade), kind, weekStart));
  let previous: PeriodSummary['previous'] = null;
  return [...periods]
    .sort(([a], [b]) => compareText(a, b))
    .map(([key, inPeriod]) => {
      const summary = summaryOf(key, inPeriod, value, previous);
      previous = { key, net: roundCents(sumOf(inPeriod.map(value))) };
      return summary;
    })
    .reverse();
}

function summaryOf(
  key: string,
  inPeriod: readonly StoredTrade[],
  value: ValueFunction,
  previous: PeriodSummary['previous'],
): PeriodSummary {
  const trades = byExitTime(inPeriod);
  const { netPnl, winRate, profitFactor, expectancy, averageWinner, averageLoser, maxDrawdown } = performanceStats(
    trades,
    value,
  );
  const days = [...tradesByDay(trades)]
    .map(([day, inDay]) => ({ day, result: sumCents(inDay.map(value)), trades: inDay.length }))
    .sort((a, b) => compareText(a.day, b.day));
  const { best, worst } = bestAndWorstDay(days) ?? { best: null, worst: null };
  return {
    key,
    trades,
    net: netPnl,
    winRate,
    profitFactor,
    expectancy,
    averageWinner,
    averageLoser,
    maxDrawdown,
    days,
    winningDays: days.filter(({ result }) => result > 0).length,
    losingDays: days.filter(({ result }) => result < 0).length,
    bestDay: best && best.result > 0 ? best : null,
    worstDay: worst && worst.result < 0 ? worst : null,
    previous,
  };
}
