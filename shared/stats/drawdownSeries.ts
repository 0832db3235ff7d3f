import { roundCents } from '../values/money';
import { runningTotals } from './equityCurve';

/** After each result, how far the running total stands below its high: 0 or less. The start counts as a high of 0. */
export function drawdownSeries(results: readonly number[]): number[] {
  let peak = 0;
  return runningTotals(results).map((total) => {
    peak = Math.max(peak, total);
    return roundCents(total - peak);
  });
}
