import { roundSum } from '../values/money';
import { tradingCalendar } from './periodicResults';

/** R per day, days without trades as 0; without any R there is nothing to measure. */
type DailyR = { values: number[]; issue: null } | { values: null; issue: 'noRisk' };

export function rPerDay(results: readonly { day: string; r: number | null }[]): DailyR {
  const sums = new Map<string, number | null>();
  for (const { day, r } of results) {
    const sum = sums.get(day) ?? null;
    sums.set(day, r === null ? sum : roundSum((sum ?? 0) + r));
  }
  if ([...sums.values()].every((sum) => sum === null)) return { values: null, issue: 'noRisk' };
  // A day whose trades all lack a risk says nothing about R; counting it as 0 would pull the ratios down.
  const values = tradingCalendar(sums).map((day) => (sums.has(day) ? (sums.get(day) ?? null) : 0));
  return { values: values.filter((r) => r !== null), issue: null };
}
