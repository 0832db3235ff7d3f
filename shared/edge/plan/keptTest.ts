import type { DimensionGroups } from '../combos/groupsOfTable';
import type { Dimension, KeyTest } from '../dimension';
import { findItem } from '../findItem';
import { groupRuleTest } from '../groupRules';
import type { GroupRef } from './choices';
import type { PlanGroups } from './planQuestion';
import { rulesOf } from './tradingPlan';

/** How often an item's trades may win, as a share of how often all do. */
const WINS_BY_MISTAKE = 1 / 3;

/**
 * Tells the trades that the trader's choices keep, for suggestions to be held against. Those of "Moved stop" count even
 * when it is avoided: (nearly) only losers have it, and without them no other habit would look costly.
 */
export function keptTest(
  dimensions: readonly Dimension[],
  { focus, avoid }: PlanGroups,
  byDimension: readonly DimensionGroups[],
  /** The win rate of all trades. */
  usual: number,
): KeyTest {
  const lostOnly = byDimension
    .filter(({ dimension }) => dimension.list === 'checklist')
    .flatMap(({ groups }) => groups.filter(({ winRate }) => winRate !== null && winRate < WINS_BY_MISTAKE * usual));
  const isLostOnly = (group: GroupRef) =>
    lostOnly.some(({ dimension, key }) => findItem(group, dimension, key) !== null);
  const passedOver = avoid.filter((group) => !isLostOnly(group));
  return groupRuleTest(dimensions, rulesOf(focus), rulesOf(passedOver));
}
