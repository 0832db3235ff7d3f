import { standardError } from '../stats/standardError';
import { roundCents } from '../values/money';

/** Results that differ by no more than rounding noise count as equal. */
const NOISE = 1e-9;
/** Stands for a certainty that no division can express. */
const CERTAIN = 10;

/** How far the average of the results stands from chance, in standard errors; 0 for fewer than two. */
export function tScore(results: readonly number[]): number {
  const count = results.length;
  if (count < 2) return 0;
  let sum = 0;
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  for (const result of results) {
    sum += result;
    if (result < low) low = result;
    if (result > high) high = result;
  }
  const mean = sum / count;
  if (high - low <= NOISE) return Math.abs(mean) <= NOISE ? 0 : Math.sign(mean) * CERTAIN;
  return roundCents(mean / standardError(results, mean));
}
