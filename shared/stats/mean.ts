import { roundCents } from '../values/money';

/** A mean in the making: with a long journal, lists that are only summed cost more than the sums. */
export type Mean = { sum: number; count: number };

export function newMean(): Mean {
  return { sum: 0, count: 0 };
}

/** A missing value leaves the mean as it is. */
export function addTo(mean: Mean, value: number | null): void {
  if (value === null) return;
  mean.sum += value;
  mean.count += 1;
}

/** Null when nothing was added. */
export function meanOf({ sum, count }: Mean): number | null {
  return count === 0 ? null : sum / count;
}

export function meanCents({ sum, count }: Mean): number | null {
  return count === 0 ? null : roundCents(roundCents(sum) / count);
}
