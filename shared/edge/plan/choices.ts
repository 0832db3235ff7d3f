import { isOneOf, isRecord } from '../../values/checks';
import type { EdgeGroup } from '../edgeGroups';

/** Whether a plan is to take only this group, or to leave it out. */
export type Choice = 'focus' | 'neutral' | 'avoid';

export const NEXT_CHOICE: Record<Choice, Choice> = { neutral: 'focus', focus: 'avoid', avoid: 'neutral' };
export const CHOICE_LABEL: Record<Choice, string> = { focus: 'Focus', neutral: 'Neutral', avoid: 'Avoid' };

/** What names a group. */
export type GroupRef = Pick<EdgeGroup, 'dimension' | 'key'>;

/** The trader's own choice for a group. */
export type PlanChoice = GroupRef & { choice: Choice };

export function isPlanChoice(value: unknown): value is PlanChoice {
  return (
    isRecord(value) &&
    typeof value.dimension === 'string' &&
    typeof value.key === 'string' &&
    isOneOf(value.choice, ['focus', 'neutral', 'avoid'])
  );
}

export function sameGroup(a: GroupRef, b: GroupRef): boolean {
  return a.dimension === b.dimension && a.key === b.key;
}

/** The group's identity in a list. */
export function groupKey({ dimension, key }: GroupRef): string {
  return `${dimension}\0${key}`;
}

/** The choices with this one in place of an earlier one for its group. A neutral one counts too: it stops suggestions. */
export function withChoice(choices: readonly PlanChoice[], group: GroupRef, choice: Choice): PlanChoice[] {
  return [...withoutChoice(choices, group), { dimension: group.dimension, key: group.key, choice }];
}

export function withoutChoice(choices: readonly PlanChoice[], group: GroupRef): PlanChoice[] {
  return choices.filter((choice) => !sameGroup(choice, group));
}
