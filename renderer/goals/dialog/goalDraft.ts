import { oneOffEnd, periodOf } from '../../../shared/goals/goalPeriods';
import { type Goal, type GoalType, isDailyRule, isMoneyGoal } from '../../../shared/goals/goals';
import { readTarget } from '../../../shared/goals/goalTarget';
import { defaultTitle, hasOwnTitle } from '../../../shared/goals/goalTexts';
import { addDays } from '../../../shared/time/tradingDay';
import type { WeekStart } from '../../../shared/time/weeks';

/** A goal as it stands in the dialog: the target as typed. */
export type GoalDraft = Omit<Goal, 'id' | 'target' | 'end'> & {
  target: string;
  /** The start no longer follows the other choices. */
  startChosen: boolean;
};

export function draftOf(goal: Goal | undefined, today: string): GoalDraft {
  if (goal)
    return { ...goal, title: hasOwnTitle(goal) ? goal.title : '', target: String(goal.target), startChosen: false };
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

/** What a start that wasn't chosen follows. */
export type GoalChoice = Partial<Pick<GoalDraft, 'type' | 'period' | 'target' | 'unit' | 'accounts' | 'repeat'>>;

/** What a start is proposed by. */
type GoalStart = {
  today: string;
  weekStart: WeekStart;
  /** The goal that the dialog was opened on. */
  edited?: Goal;
  /** Whether today's trades break a daily rule that begins today. */
  isBroken: (rule: Goal) => boolean;
};

export function withChoice(draft: GoalDraft, choice: GoalChoice, by: GoalStart): GoalDraft {
  const next = { ...draft, ...choice };
  if (next.startChosen) return next;
  return { ...next, start: by.edited ? editedStart(next, by.edited, by) : firstStart(next, by) };
}

/** A rule isn't held against days on which it wasn't set yet; what adds up counts from the period's first day. */
function firstStart(draft: GoalDraft, by: GoalStart): string {
  const { type, period } = draft;
  if (isDailyRule(type)) return ruleStart(draft, by);
  return isRule(type) ? by.today : periodOf(period, by.today, by.weekStart).from;
}

/** After a day that breaks it already, the rule would be broken from its first day on. */
function ruleStart(draft: GoalDraft, { today, isBroken }: GoalStart): string {
  return isBroken(goalOf({ ...draft, start: today, repeat: true }, 'x')) ? addDays(today, 1) : today;
}

/** Of a goal that repeats no more, the running period is the only one: an earlier start would show one long over. */
function editedStart(draft: GoalDraft, edited: Goal, by: GoalStart): string {
  const start = keptStart(draft, edited, by);
  const running = periodOf(draft.period, by.today, by.weekStart).from;
  return edited.repeat && !draft.repeat && start < running ? running : start;
}

/** The goal's own start, unless a stricter limit or a longer period makes it a wrong one. */
function keptStart(draft: GoalDraft, edited: Goal, by: GoalStart): string {
  const { type, period } = draft;
  const { start, end } = edited;
  if (isDailyRule(type)) return start <= by.today && isStricter(draft, edited) ? ruleStart(draft, by) : start;
  const isLonger = end === undefined && oneOffEnd(period, start) > oneOffEnd(edited.period, start);
  const isFirstDay = start === periodOf(edited.period, start, by.weekStart).from;
  return !isRule(type) && isLonger && isFirstDay ? periodOf(period, start, by.weekStart).from : start;
}

function isRule(type: GoalType): boolean {
  return isDailyRule(type) || type === 'checklist';
}

/** Limits of different kinds can't be compared: the new one may be the stricter. */
function isStricter(draft: GoalDraft, { type, unit, target }: Goal): boolean {
  return draft.type !== type || draft.unit !== unit || readTarget(draft) < target;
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
