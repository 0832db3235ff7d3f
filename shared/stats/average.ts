import { roundCents } from '../values/money';

/** The plain mean, or null for an empty list. */
export function average(values: readonly number[]): number | null {
  return values.length === 0 ? null : sumOf(values) / values.length;
}

export function averageCents(values: readonly number[]): number | null {
  const mean = average(values);
  return mean === null ? null : roundCents(mean);
}

export function sumOf(values: readonly number[]): number {
  let sum = 0;
  for (const value of values) sum += value;
  return sum;
}

/** Money is rounded after each addition, so that amounts which cancel out leave nothing behind. */
export function sumCents(amounts: readonly number[]): number {
  return amounts.reduce((sum, amount) => roundCents(sum + amount), 0);
}

/** The mean of results that are sums of money or R themselves, such as those of days. */
export function averageResult(results: readonly number[]): number | null {
  return results.length === 0 ? null : roundCents(sumCents(results) / results.length);
}
