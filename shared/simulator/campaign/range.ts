/*
 * Reduces a list of figures to its mean and its 10th, 50th and 90th percentiles, the percentiles
 * rounded to cents.
 */
import { averageCents } from '../../stats/average';
import { roundCents } from '../../values/money';
import { percentile } from '../../values/percentile';

/** How a figure spreads over the runs. */
export type RunRange = { p10: number; median: number; p90: number; mean: number };

/** Null for no values. */
export function range(values: readonly number[]): RunRange | null {
  // Comes first because its null also marks an empty list, which then never reaches percentile.
  const mean = averageCents(values);
  if (mean === null) return null;
  const sorted = values.toSorted((a, b) => a - b);
  const at = (share: number) => roundCents(percentile(sorted, share));
  return { p10: at(0.1), median: at(0.5), p90: at(0.9), mean };
}
