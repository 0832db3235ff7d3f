/*
 * Turns finished statistics into the labelled items of the report's performance, risk and
 * consistency sections. The functions do little arithmetic of their own: they choose which
 * statistic goes under which label, pass it through the unit's format and set a tone. Figures that
 * can be null go through `written`, so an item keeps its place and shows a dash when there is
 * nothing to tell.
 */
import { sumOf } from '../../../../shared/stats/average';
import type { ConsistencyStats } from '../../../../shared/stats/consistencyStats';
import type { DayResult } from '../../../../shared/stats/dailyResults';
import type { PerformanceStats } from '../../../../shared/stats/performanceStats';
import type { RiskStats } from '../../../../shared/stats/riskStats';
import type { StoredTrade } from '../../../../shared/trades/trade';
import {
  formatCurrency,
  formatDay,
  formatNumber,
  formatPercent,
  formatRatio,
  plural,
  tradeCount,
} from '../../../../shared/values/format';
import { roundCents } from '../../../../shared/values/money';
import { breakevenLeftOut } from '../../breakevenLeftOut';
import type { PageResultUnit } from '../../resultUnit';
import { detailOf, MISSING, money, written } from '../page/reportText';
import type { StatItem } from '../page/StatSection';

type Performance = {
  trades: readonly StoredTrade[];
  /** Whether they came without commissions. */
  beforeCommissions: boolean;
  /** Of all trades, in dollars. */
  all: PerformanceStats;
  /** Of the trades that have a result in the unit. */
  inUnit: PerformanceStats;
  /**
   * Supplies the title, the format and the coverage note, so the same items serve dollars and R.
   */
  result: PageResultUnit;
};

/**
 * Tones for figures whose direction follows from their kind; other toned items pass their own
 * amount as the tone.
 */
const GAIN = 1;
const FALL = -1;

export function performanceFigures({ trades, beforeCommissions, all, inUnit, result }: Performance): StatItem[] {
  // Null when no trade has a result in the unit, so that the cover shows a dash and not a zero
  // that looks like a real result.
  const total = inUnit.trades === 0 ? null : inUnit.netPnl;
  // Summed over all trades in dollars, whatever the unit. With 200 and -500 this gives -300, even
  // if only the first trade counts in R.
  const gross = roundCents(sumOf(trades.map(({ grossPnl }) => grossPnl)));
  const commissions = roundCents(sumOf(trades.map(({ commission }) => commission)));
  // A zero total from trades that came without commissions means unknown, not free, so it becomes
  // null. An amount other than zero is kept in either case.
  const paid = beforeCommissions && commissions === 0 ? null : commissions;
  return [
    {
      label: result.title,
      value: written(total, result.format),
      tone: total,
      detail: detailOf(result.coverage(trades) ?? tradeCount(trades.length), breakevenLeftOut(trades, result)),
    },
    {
      label: 'Win rate',
      value: written(all.winRate, formatPercent),
      detail: `${all.winners}W · ${all.losers}L · ${all.breakeven} BE`,
    },
    { label: 'Profit factor', value: written(inUnit.profitFactor, formatRatio) },
    {
      label: 'Expectancy',
      value: written(inUnit.expectancy, result.format),
      tone: inUnit.expectancy,
      detail: 'Average per trade',
    },
    { label: 'Average winner', value: written(inUnit.averageWinner, result.format), tone: GAIN },
    { label: 'Average loser', value: written(inUnit.averageLoser, result.format), tone: FALL },
    { label: 'Gross P&L', value: formatCurrency(gross), detail: `Commissions ${money(paid)}` },
    { label: 'Trading days', value: formatNumber(all.tradingDays) },
  ];
}

/**
 * `maxDrawdown` is handed in apart from `risk` and is a size, not a signed amount: 500 is shown as
 * -500.
 */
export function riskFigures(risk: RiskStats, maxDrawdown: number, { format }: PageResultUnit): StatItem[] {
  // A fall of zero is no negative amount.
  const fall = 0 - maxDrawdown;
  // MAE and MFE are written with `money` instead of the page's format, so they do not follow the
  // chosen unit.
  return [
    { label: 'Max drawdown', value: format(fall), tone: fall },
    { label: 'Largest winner', value: written(risk.largestWinner, format), tone: risk.largestWinner },
    { label: 'Largest loser', value: written(risk.largestLoser, format), tone: risk.largestLoser },
    { label: 'Max losses in a row', value: formatNumber(risk.maxConsecutiveLosses) },
    { label: 'Average MAE', value: money(risk.averageMae), tone: FALL, detail: 'Worst open result' },
    { label: 'Average MFE', value: money(risk.averageMfe), tone: GAIN, detail: 'Best open result' },
    { label: 'Max wins in a row', value: formatNumber(risk.maxConsecutiveWins) },
  ];
}

export function consistencyFigures(stats: ConsistencyStats, { format }: PageResultUnit): StatItem[] {
  // Without days the share would be 0 / 0, which is NaN, hence the check on `days` below; 3
  // winning days of 4 give 0.75.
  const { days, winningDays, bestDay, worstDay, averageDay, bestDayShare } = stats;
  return [
    {
      label: 'Winning days',
      value: days === 0 ? MISSING : formatPercent(winningDays / days),
      detail: `${formatNumber(winningDays)} of ${plural(days, 'day')}`,
    },
    dayFigure('Best day', bestDay, format),
    dayFigure('Worst day', worstDay, format),
    { label: 'Average day', value: written(averageDay, format), tone: averageDay },
    { label: 'Best day share', value: written(bestDayShare, formatPercent), detail: 'Best day ÷ total result' },
  ];
}

/**
 * Takes a missing day too: the result is then undefined and the detail null, while the label
 * stays.
 */
function dayFigure(label: string, day: DayResult | null, format: (value: number) => string): StatItem {
  return { label, value: written(day?.result, format), tone: day?.result, detail: day && formatDay(day.day) };
}
