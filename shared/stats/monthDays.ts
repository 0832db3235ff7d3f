import { type ResultUnit, resultOf, tradesWithResult } from '../trades/resultUnit';
import type { RMode } from '../trades/risk';
import { roundCents, roundSum } from '../values/money';
import type { DayResult } from './dailyResults';
import { monthTrades } from './monthTrades';
import { sumsOf } from './resultFigures';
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
  // Not the sum of the days as they are shown: what each lost by rounding would add up.
  const { sums } = sumsOf(tradesWithResult(monthTrades(byDay, month), unit, rMode), resultOf(unit, rMode));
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
    average: results.length === 0 ? null : roundCents(roundSum(sums.win + sums.loss) / results.length),
  };
}
