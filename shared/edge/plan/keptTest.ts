import type { DimensionGroups } from '../combos/groupsOfTable';
import { type Dimension, type KeyTest, keyTest } from '../dimension';
import type { EdgeGroup } from '../edgeGroups';
import { groupRuleTest } from '../groupRules';
import type { PlanGroups } from './planQuestion';
import { rulesOf } from './tradingPlan';

/** How often a mistake's trades may win, as a share of how often all do. */
const WINS_BY_MISTAKE = 1 / 3;

/**
 * Tells the trades that the trader's choices keep, for suggestions to be held against. Those of "Moved stop" count even
 * when it is avoided: (nearly) only losers have it, and without them no other habit would look costly.
 */
export function keptTest(
  dimensions: readonly Dimension[],
  { focus, avoid }: PlanGroups<EdgeGroup>,
  byDimension: readonly DimensionGroups[],
  /** The win rate of all trades. */
  usual: number,
): KeyTest {
  const mistakes = byDimension
    .filter(({ dimension }) => dimension.listKind === 'checklist')
    .flatMap(({ dimension, groups }) =>
      groups
        .filter(({ winRate }) => winRate !== null && winRate < WINS_BY_MISTAKE * usual)
        .map(({ key }) => keyTest(dimension, key)),
    );
  // By their trades, since combinations with a mistake have only losers, too.
  const others = avoid.filter(({ trades }) => !mistakes.some((isMistake) => trades.every(isMistake)));
  return groupRuleTest(dimensions, rulesOf(focus), rulesOf(others));
}
