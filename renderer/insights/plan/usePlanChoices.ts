/*
 * Works out what the plan makes of a group and lets a click move it on to the next state. The
 * trader's own choices come first, then the groups of the shown plan, and a group found in neither
 * is neutral.
 */
import { useMemo } from 'react';
import { type Choice, type GroupRef, NEXT_CHOICE, sameGroup, withChoice } from '../../../shared/edge/plan/choices';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import type { PlanGroups } from '../../../shared/edge/plan/planQuestion';

/** What the plan makes of each group, and the way to change it. */
export type PlanChoices = { stateOf: (group: GroupRef) => Choice; cycle: (group: GroupRef) => void };

export function usePlanChoices(
  choices: InsightsPrefs['planChoices'],
  /** Of the plan that is shown. */
  groups: PlanGroups,
  setPrefs: (change: (prefs: InsightsPrefs) => InsightsPrefs) => void,
): PlanChoices {
  return useMemo(() => {
    const stateOf = (group: GroupRef): Choice => {
      const own = choices.find((choice) => sameGroup(choice, group));
      if (own) return own.choice;
      if (groups.focus.some((focused) => sameGroup(focused, group))) return 'focus';
      return groups.avoid.some((avoided) => sameGroup(avoided, group)) ? 'avoid' : 'neutral';
    };
    return {
      stateOf,
      cycle(group) {
        const next = NEXT_CHOICE[stateOf(group)];
        // Builds on the preferences handed to the updater, so other changes made since the last
        // render aren't overwritten.
        setPrefs((prefs) => ({ ...prefs, planChoices: withChoice(prefs.planChoices, group, next) }));
      },
    };
  }, [choices, groups, setPrefs]);
}
