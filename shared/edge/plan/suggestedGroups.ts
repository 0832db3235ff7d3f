import type { EdgeGroup } from '../edgeGroups';
import { type PlanChoice, sameGroup } from './choices';
import type { PlanGroups } from './planQuestion';

const FROM_RANKS = 3;
const FROM_COMBOS = 2;

/** The groups that a plan may try by itself: those that stand out, unless the trader has set them. */
export function suggestedGroups(
  ranked: { best: readonly EdgeGroup[]; worst: readonly EdgeGroup[] },
  likelyLosses: readonly EdgeGroup[],
  choices: readonly PlanChoice[],
): PlanGroups<EdgeGroup> {
  // The first ones are taken before those already set are left out: a set group isn't replaced by the next one.
  const first = (groups: readonly EdgeGroup[], count: number) =>
    groups
      .filter(({ fewWeeks }) => !fewWeeks)
      .slice(0, count)
      .filter((group) => !choices.some((choice) => sameGroup(choice, group)));
  return {
    focus: first(ranked.best, FROM_RANKS),
    avoid: [...first(ranked.worst, FROM_RANKS), ...first(likelyLosses, FROM_COMBOS)],
  };
}
