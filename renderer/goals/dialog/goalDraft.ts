import { periodOf } from '../../../shared/goals/goalPeriods';
import { type Goal, type GoalPeriod, type GoalType, isDailyRule, isMoneyGoal } from '../../../shared/goals/goals';
import { readTarget } from '../../../shared/goals/goalTarget';
import { defaultTitle, hasOwnTitle } from '../../../shared/goals/goalTexts';

/** A goal as it stands in the dialog: the target as typed. */
export type GoalDraft = Omit<Goal, 'id' | 'target' | 'end'> & {
  target: string;
  /** The start no longer follows the period. */
  startChosen: boolean;
};

export function draftOf(goal: Goal | undefined, today: string): GoalDraft {
  if (goal)
    return { ...goal, title: hasOwnTitle(goal) ? goal.title : '', target: String(goal.target), startChosen: true };
  return {
    title: '',
    type: 'profit',
    period: 'month',
    target: '',
    unit: 'dollars',
    accounts: [],
    start: periodOf('month', today).from,
    startChosen: false,
    warn: true,
    repeat: true,
  };
}

/** With another type or period, which a start that wasn't chosen follows. */
export function withChoice(
  draft: GoalDraft,
  choice: Partial<Pick<GoalDraft, 'type' | 'period'>>,
  today: string,
): GoalDraft {
  const next = { ...draft, ...choice };
  return next.startChosen ? next : { ...next, start: proposedStart(next.type, next.period, today) };
}

/** A rule isn't held against days on which it wasn't set yet; what adds up counts from the period's first day. */
function proposedStart(type: GoalType, period: GoalPeriod, today: string): string {
  return isDailyRule(type) || type === 'checklist' ? today : periodOf(period, today).from;
}

/** The goal as it is saved; `edited` is the one that the dialog was opened on. */
export function goalOf(draft: GoalDraft, id: string, edited?: Goal): Goal {
  const { title, type, period, unit, accounts, start, warn, repeat } = draft;
  const goal: Goal = {
    id,
    title: title.trim() || defaultTitle(type, period, start),
    type,
    period,
    target: readTarget(draft),
    unit: isMoneyGoal(type) ? unit : 'dollars',
    accounts,
    start,
    warn,
    repeat,
  };
  if (edited?.end === undefined || repeat) return goal;
  const isOver = edited.end < start;
  return { ...goal, end: isOver ? start : edited.end };
}
