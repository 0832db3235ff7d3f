import type { DayResult } from '../../shared/stats/dailyResults';
import type { MonthDayStats } from '../../shared/stats/monthDays';
import type { DaySummary } from '../../shared/stats/summarize';
import { formatNumber, wholePercent } from '../../shared/values/format';
import { shortDay } from '../journal/dateLabels';
import type { MonthFigureId } from './monthFigureIds';

export type MonthFigure = {
  id: MonthFigureId;
  label: string;
  value: string;
  /** Its sign colours the value; without one the value has no colour. */
  tone?: number;
  /** The side fact in parts, each coloured by its own sign if it has one. */
  note?: readonly { text: string; tone?: number }[];
  /** The day whose trades the value opens. */
  day?: string;
};

/** The figures that stand side by side under the others. */
export function isDayFigure(id: MonthFigureId): boolean {
  return id === 'bestDay' || id === 'worstDay' || id === 'averageDay' || id === 'maxDrawdown';
}

export function monthFigures(
  { trades, long, short, winRate, resultDrawdown }: DaySummary,
  days: MonthDayStats,
  format: (result: number) => string,
): MonthFigure[] {
  const percent = (rate: number | null) => (rate === null ? '—' : wholePercent(rate));
  const result = (value: number | null) => (value === null ? { value: '—' } : { value: format(value), tone: value });
  const dayFigure = (found: DayResult | null) =>
    found ? { ...result(found.result), note: [{ text: shortDay(found.day) }], day: found.day } : { value: '—' };
  return [
    { id: 'trades', label: 'Trades', value: formatNumber(trades), note: [{ text: `${long} long · ${short} short` }] },
    { id: 'winRate', label: 'Win rate', value: percent(winRate) },
    {
      id: 'tradingDays',
      label: 'Trading days',
      value: String(days.days),
      note: [{ text: `${days.green} green`, tone: 1 }, { text: ' · ' }, { text: `${days.red} red`, tone: -1 }],
    },
    { id: 'dayWinRate', label: 'Day win %', value: percent(days.dayWinRate) },
    { id: 'bestDay', label: 'Best day', ...dayFigure(days.best) },
    { id: 'worstDay', label: 'Worst day', ...dayFigure(days.worst) },
    { id: 'averageDay', label: 'Average day', ...result(days.average) },
    { id: 'maxDrawdown', label: 'Max drawdown', ...result(resultDrawdown ? -resultDrawdown : null) },
  ];
}
