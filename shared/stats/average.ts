import { roundCents, roundSum, shownValue } from '../values/money';

/** The plain mean, or null for an empty list. */
export function average(values: readonly number[]): number | null {
  return values.length === 0 ? null : sumOf(values) / values.length;
}

export function averageCents(values: readonly number[]): number | null {
  return shownValue(average(values));
}

export function sumOf(values: readonly number[]): number {
  let sum = 0;
  for (const value of values) sum += value;
  return sum;
}

/** Money or R, rounded after each addition, so that amounts which cancel out leave nothing behind. */
export function sumAmounts(amounts: readonly number[]): number {
  return amounts.reduce((sum, amount) => roundSum(sum + amount), 0);
}

/** The mean of results that are sums of money or R themselves, such as those of days. */
export function averageResult(results: readonly number[]): number | null {
  return results.length === 0 ? null : roundCents(sumAmounts(results) / results.length);
}
