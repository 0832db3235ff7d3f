import { roundCents } from '../values/money';
import type { DayResult } from './dailyResults';

/** Of days that are shown as equal the earliest; null without days. */
export function bestAndWorstDay<Day extends DayResult>(days: readonly Day[]): { best: Day; worst: Day } | null {
  const [first] = days;
  if (!first) return null;
  let best = first;
  let worst = first;
  for (const day of days) {
    if (roundCents(day.result) > roundCents(best.result)) best = day;
    if (roundCents(day.result) < roundCents(worst.result)) worst = day;
  }
  return { best, worst };
}
