import type { DayResult } from './dailyResults';

/** Of equal days the earliest; null without days. */
export function bestAndWorstDay<Day extends DayResult>(days: readonly Day[]): { best: Day; worst: Day } | null {
  const [first] = days;
  if (!first) return null;
  let best = first;
  let worst = first;
  for (const day of days) {
    if (day.result > best.result) best = day;
    if (day.result < worst.result) worst = day;
  }
  return { best, worst };
}
