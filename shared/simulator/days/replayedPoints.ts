import type { Sizing } from '../../edge/simulation/runRules';
import { returnOnRisk, type SimPoint } from '../../edge/simulation/simulate';
import type { ValueFunction } from '../../stats/valueFunction';
import { roundCents } from '../../values/money';

/** A run's trades as a projection takes them, and what each of them risks; null at the size traded. */
type ReplayedPoints = { points: Pick<SimPoint, 'trade' | 'day' | 'result'>[]; risk: number | null };

/**
 * In another order there is no balance to take a share of: each trade then risks its share of the starting balance, and
 * nothing compounds.
 */
export function replayedPoints(
  taken: readonly SimPoint[],
  sizing: Sizing,
  startBalance: number,
  netOf: ValueFunction,
): ReplayedPoints {
  if (sizing.mode !== 'percent') return { points: [...taken], risk: sizing.mode === 'fixed' ? sizing.risk : null };
  const risk = sizing.share * startBalance;
  return {
    points: taken.map(({ trade, day }) => ({
      trade,
      day,
      result: roundCents(returnOnRisk(trade, netOf(trade)) * risk),
    })),
    risk,
  };
}
