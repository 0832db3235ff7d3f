import { roundCents } from '../../values/money';
import { percentile } from '../../values/percentile';

export type SpreadFigures = { median: number; p90: number; worst: number };

/** How a loss spreads over the runs; the worst is the largest. */
export function spread(values: readonly number[]): SpreadFigures {
  const sorted = values.toSorted((a, b) => a - b);
  const at = (share: number) => roundCents(percentile(sorted, share));
  return { median: at(0.5), p90: at(0.9), worst: at(1) };
}
