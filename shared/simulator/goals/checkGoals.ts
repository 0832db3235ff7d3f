/*
 * Holds measured figures against the goals and gives each goal a status, in the order of the list,
 * so that two rule sets can be compared place by place. A missing figure is dealt with first, then
 * an objective, then a goal without a value; what remains is met or missed.
 */
import { type EdgeGoal, GOAL_INFO, type GoalKind, LOSS_GOALS } from './edgeGoals';
import { type GoalMetrics, MIN_CONDITIONAL_RUNS, MIN_GOAL_DAYS } from './measure';

/** A goal held against what was measured; an objective has no value to meet. */
export type GoalCheck = {
  goal: EdgeGoal;
  status: 'met' | 'missed' | 'objective' | 'unmeasured';
  achieved?: number;
  /** Why it is unmeasured. */
  note?: string;
};

const NEEDS: Partial<Record<GoalKind, string>> = {
  maxTradingDays: 'needs a profit target',
  passProbability: 'needs a profit target (or prop rules)',
  riskOfRuin: 'needs a maximum drawdown limit',
  consistency: `needs at least ${MIN_CONDITIONAL_RUNS} runs that end in profit`,
  sharpe: 'needs days that differ',
  sortino: 'needs days that differ',
  rewardRisk: 'needs winning or losing trades',
  recoveryFactor: 'needs runs with a result',
};

export function checkGoals(goals: readonly EdgeGoal[], metrics: GoalMetrics): GoalCheck[] {
  // With too few days `measure` returns no keys at all, so one reason then serves for all goals.
  const tooFewDays = Object.keys(metrics).length === 0;
  return goals.map((goal) => {
    const achieved = metrics[goal.kind];
    if (achieved === undefined) {
      const note = tooFewDays
        ? `needs at least ${MIN_GOAL_DAYS} trading days with a risk`
        : (NEEDS[goal.kind] ?? 'not enough trades');
      return { goal, status: 'unmeasured', note };
    }
    const { sense } = GOAL_INFO[goal.kind];
    // Must come before the check for a value: a goal to minimize may hold null and would otherwise
    // end as unmeasured.
    if (sense === 'minimize') return { goal, status: 'objective', achieved };
    if (goal.value === null) return { goal, status: 'unmeasured', achieved, note: 'no value set' };
    // Equality meets both senses: 500 keeps a limit of 500, 501 misses it, and so does an infinite
    // figure.
    const met = sense === 'target' ? achieved >= goal.value : achieved <= goal.value;
    return { goal, status: met ? 'met' : 'missed', achieved };
  });
}

/** Whether a goal that could be measured is about what may be lost. */
export function holdsLosses(checks: readonly GoalCheck[]): boolean {
  return checks.some(({ goal, status }) => status !== 'unmeasured' && LOSS_GOALS.includes(goal.kind));
}
