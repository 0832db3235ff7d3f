import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import type { Insights } from '../model/workOutInsights';
import type { PlanChoices } from '../plan/usePlanChoices';

/** Opens the trades of a list of groups, beginning with the one at a place. */
export type ShowGroups = (kicker: string, groups: readonly EdgeGroup[], place: number) => void;

export type GroupSectionProps = { insights: Insights; choices: PlanChoices; showGroups: ShowGroups };
