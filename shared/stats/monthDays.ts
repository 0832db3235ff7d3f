import type { ResultUnit } from '../trades/resultUnit';
import type { RMode } from '../trades/risk';
import { averageResult } from './average';
import type { DayResult } from './dailyResults';
import { summarize } from './summarize';
import type { TradesByDay } from './tradesByDay';

/** A month by the results of its days; a day without a result counts as traded and nowhere else. */
export type MonthDayStats = {
  days: number;
  green: number;
  red: number;
  dayWinRate: number | null;
  /** Only a day that was won. */
  best: DayResult | null;
  /** Only a day that was lost. */
  worst: DayResult | null;
  average: number | null;
};

export function monthDays(
  byDay: TradesByDay,
  month: string,
  rMode: RMode,
  unit: ResultUnit = 'dollars',
): MonthDayStats {
  const traded = [...byDay].filter(([day]) => day.startsWith(month));
  const results = traded.flatMap(([day, trades]): DayResult[] => {
    const { result } = summarize(trades, rMode, unit);
    return result === null ? [] : [{ day, result }];
  });
  const ranked = results.toSorted((a, b) => b.result - a.result || (a.day < b.day ? -1 : 1));
  const green = ranked.filter(({ result }) => result > 0);
  const red = ranked.filter(({ result }) => result < 0);
  return {
    days: traded.length,
    green: green.length,
    red: red.length,
    dayWinRate: green.length + red.length === 0 ? null : green.length / (green.length + red.length),
    best: green[0] ?? null,
    worst: red.at(-1) ?? null,
    average: averageResult(results.map(({ result }) => result)),
  };
}
