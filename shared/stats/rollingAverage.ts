import { roundCents } from '../values/money';

/** After each value the average of the last `window` values; null until there are as many. */
export function rollingAverage(values: readonly number[], window: number): (number | null)[] {
  let sum = 0;
  return values.map((value, index) => {
    sum = sum + value - (values[index - window] ?? 0);
    return index + 1 < window ? null : roundCents(sum / window);
  });
}
