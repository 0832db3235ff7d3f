import type { Sizing } from '../../edge/simulation/runRules';
import type { RFunction, SimPoint } from '../../edge/simulation/simulate';
import { roundCents } from '../../values/money';

export type ProjectedPoint = Pick<SimPoint, 'trade' | 'day' | 'result'>;

/**
 * The trades of a run as they come again in a random order, and the money that each risked; null when each kept its own
 * size. A share of the balance is one of the start then: results that had compounded belong to their place in the run.
 */
export function projectedPoints(
  taken: readonly SimPoint[],
  sizing: Sizing,
  start: number,
  rOf: RFunction,
): { points: readonly ProjectedPoint[]; risk: number | null } {
  if (sizing.mode === 'actual') return { points: taken, risk: null };
  if (sizing.mode === 'fixed') return { points: taken, risk: sizing.risk };
  const risk = start * sizing.share;
  return {
    points: taken.map(({ trade, day }) => ({ trade, day, result: roundCents((rOf(trade) ?? 0) * risk) })),
    risk,
  };
}
