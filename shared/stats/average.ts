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
