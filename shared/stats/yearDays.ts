import type { ResultUnit } from '../trades/resultUnit';
import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';
import { roundCents } from '../values/money';
import { sumAmounts } from './average';
import type { DayResult } from './dailyResults';
import { tintScale } from './tintScale';
import type { TradesByDay } from './tradesByDay';

export type DayValue = {
  trades: number;
  /** Null when none of the trades has a result. */
  net: number | null;
};

/** Some months day by day. Breakeven trades count with what they made. */
export type YearDays = {
  /** The traded days. */
  days: ReadonlyMap<string, DayValue>;
  /** By month, where any day has a result. */
  totals: ReadonlyMap<string, number>;
  /** What tints are held against. */
  scale: number;
  green: number;
  red: number;
  best: DayResult | null;
  worst: DayResult | null;
};

export function yearDays(
  byDay: TradesByDay,
  months: readonly string[],
  unit: ResultUnit,
  resultOf: (trade: StoredTrade) => number | null,
): YearDays {
  const days = new Map<string, DayValue>();
  const totals = new Map<string, number>();
  const found: YearDays = { days, totals, scale: 0, green: 0, red: 0, best: null, worst: null };
  const daysOfMonth = groupBy([...byDay], ([day]) => day.slice(0, 7));
  for (const month of months) {
    const sums: number[] = [];
    for (const [day, trades] of daysOfMonth.get(month) ?? []) {
      const results = trades.map(resultOf).filter((result) => result !== null);
      const sum = sumAmounts(results);
      const net = results.length === 0 ? null : roundCents(sum);
      days.set(day, { trades: trades.length, net });
      if (net === null) continue;
      sums.push(sum);
      // Of equal days the first one met stays.
      if (net > 0) {
        found.green += 1;
        if (!found.best || net > found.best.result) found.best = { day, result: net };
      } else if (net < 0) {
        found.red += 1;
        if (!found.worst || net < found.worst.result) found.worst = { day, result: net };
      }
    }
    if (sums.length > 0) totals.set(month, roundCents(sumAmounts(sums)));
  }
  found.scale = tintScale(
    [...days.values()].map(({ net }) => net),
    unit,
  );
  return found;
}
