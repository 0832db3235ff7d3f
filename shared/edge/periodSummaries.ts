import { sumOf } from '../stats/average';
import { bestAndWorstDay } from '../stats/bestAndWorstDay';
import { byExitTime } from '../stats/byExitTime';
import type { DayResult } from '../stats/dailyResults';
import { type PerformanceStats, performanceStats } from '../stats/performanceStats';
import { tradesByDay } from '../stats/tradesByDay';
import type { ValueFunction } from '../stats/valueFunction';
import { winRate } from '../stats/winRate';
import { entryDay } from '../time/tradingDay';
import { type WeekStart, weekKeyOf } from '../time/weeks';
import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';
import { groupBy } from '../values/groupBy';
import { roundCents } from '../values/money';

export type PeriodKind = 'month' | 'week';

/** A day that has a result, with all of its trades. */
export type PeriodDay = DayResult & { trades: readonly StoredTrade[] };

type PeriodFigures = Pick<
  PerformanceStats,
  'profitFactor' | 'expectancy' | 'averageWinner' | 'averageLoser' | 'maxDrawdown'
>;

/** What a trade comes to, and which trades have a result: in R only those with a risk. */
type Results = { counted: (trades: readonly StoredTrade[]) => StoredTrade[]; value: ValueFunction };

/** A month or a week of trades. */
export type PeriodSummary = PeriodFigures & {
  /** YYYY-MM, or the Monday that names the week. */
  key: string;
  /** All of them, in exit order; how many there are, how many won and on how many days is told of all. */
  trades: StoredTrade[];
  winRate: number | null;
  tradingDays: number;
  /** Those that have a result, in exit order. The other figures and the days come from them. */
  counted: StoredTrade[];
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

/** The periods that have a result, newest first. */
export function periodSummaries(
  trades: readonly StoredTrade[],
  kind: PeriodKind,
  weekStart: WeekStart,
  { counted, value }: Results,
): PeriodSummary[] {
  const periods = groupBy(trades, (trade) => periodKeyOf(entryDay(trade), kind, weekStart));
  let previous: PeriodSummary['previous'] = null;
  return [...periods]
    .sort(([a], [b]) => compareText(a, b))
    .map(([key, inPeriod]) => {
      const trades = byExitTime(inPeriod);
      return { key, trades, counted: counted(trades) };
    })
    .filter((period) => period.counted.length > 0)
    .map((period) => {
      const summary = summaryOf(period, value, previous);
      previous = { key: period.key, net: roundCents(sumOf(period.counted.map(value))) };
      return summary;
    })
    .reverse();
}

function summaryOf(
  period: Pick<PeriodSummary, 'key' | 'trades' | 'counted'>,
  value: ValueFunction,
  previous: PeriodSummary['previous'],
): PeriodSummary {
  const { trades, counted } = period;
  const { netPnl, profitFactor, expectancy, averageWinner, averageLoser, maxDrawdown } = performanceStats(
    counted,
    value,
  );
  const byDay = tradesByDay(trades);
  const days = [...tradesByDay(counted)]
    .map(([day, inDay]) => ({ day, result: roundCents(sumOf(inDay.map(value))), trades: byDay.get(day) ?? [] }))
    .sort((a, b) => compareText(a.day, b.day));
  const { best, worst } = bestAndWorstDay(days) ?? { best: null, worst: null };
  return {
    ...period,
    winRate: winRate(trades),
    tradingDays: byDay.size,
    net: netPnl,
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
