import type { GoalProgress } from '../../shared/goals/goalStatus';
import { type GoalPeriod, type GoalType, isCeilingGoal, isPropGoal } from '../../shared/goals/goals';
import { propFigure, signedMoney, targetText } from '../../shared/goals/goalTexts';
import { daysBetween } from '../../shared/time/days';
import { formatDay, plural, tradeCount, wholePercent } from '../../shared/values/format';

/** How the goal stands, in the middle of a sentence. */
export function cardFigures({ goal, status, from, current, of }: GoalProgress): string {
  const target = targetText(goal);
  if (status === 'notStarted') return `starts ${formatDay(from)}`;
  if (isPropGoal(goal.type)) return current === null ? 'no fees yet' : `${propFigure(goal.type, current)} of ${target}`;
  switch (goal.type) {
    case 'profit':
      return `${signedMoney(goal, current ?? 0)} of ${target}`;
    case 'winRate':
    case 'checklist':
      return current === null ? 'no trades yet' : `${current}% of ${target}`;
    case 'streak':
      return `${current ?? 0} of ${target}`;
    default:
      return of === 0 ? 'no trading days yet' : `kept on ${current} of ${of} days`;
  }
}

/** The figure that a goal's card shows largest. */
export function mainFigure({ goal, status, from, current, of, withoutRisk }: GoalProgress): string {
  if (status === 'notStarted') return `Starts ${formatDay(from)}`;
  if (isPropGoal(goal.type)) return current === null ? 'No fees yet' : propFigure(goal.type, current);
  switch (goal.type) {
    case 'profit':
      return signedMoney(goal, current ?? 0);
    case 'winRate':
    case 'checklist':
      return current === null ? 'No trades yet' : `${current}%`;
    case 'streak':
      return plural(current ?? 0, 'day');
    default:
      if (of > 0) return `${current} of ${of} days`;
      return withoutRisk ? 'No days counted yet' : 'No trading days yet';
  }
}

/** The trades that a goal in R leaves out; null when it counts all. */
export function notCounted({ withoutRisk }: GoalProgress): string | null {
  return withoutRisk ? `Not counted: ${tradeCount(withoutRisk)} without a risk` : null;
}

/** Stands beside the main figure: how full the goal is, or what broke it. */
export function sideNote(progress: GoalProgress, today: string): string {
  const { goal, worst, of, fraction } = progress;
  if (isPropGoal(goal.type)) {
    return `${isCeilingGoal(goal.type) ? 'at most' : 'goal'} ${targetText(goal)} · ${rangeNote(progress, today)}`;
  }
  if (worst) {
    const result = goal.type === 'trades' ? `${worst.value} trades` : signedMoney(goal, worst.value);
    return `${result} · ${formatDay(worst.day)}`;
  }
  const percent = wholePercent(fraction);
  if (goal.type === 'streak') return `${percent} · goal ${goal.target}`;
  if (goal.type === 'checklist' && of > 0) return `${percent} · ${of} trades`;
  return `${percent} · ${rangeNote(progress, today)}`;
}

/** The running period of a goal that repeats. */
export const PERIOD_NOTE: Record<GoalPeriod, string> = {
  day: 'today',
  week: 'this week',
  month: 'this month',
  quarter: 'this quarter',
  year: 'this year',
};

/** How long the goal still runs. */
function rangeNote({ goal, from, to }: GoalProgress, today: string): string {
  if (repeats(goal) && today >= from) return PERIOD_NOTE[goal.period];
  const left = daysBetween(today, to);
  if (left > 0) return `${plural(left, 'day')} left`;
  return left === 0 ? 'last day' : `ended ${formatDay(to)}`;
}

/** Whether the goal runs again in every period. */
export function repeats({ repeat, end }: GoalProgress['goal']): boolean {
  return repeat && end === undefined;
}

/** Goals whose figure can be a loss. */
export function isSigned(type: GoalType): boolean {
  return type === 'profit' || type === 'propNet' || type === 'propReturn';
}
