import { isFiniteNumber, isListOf, isOneOf, isRecord } from '../../values/checks';

export const GOAL_KINDS = [
  'profitTarget',
  'maxTradingDays',
  'passProbability',
  'dailyDrawdown',
  'maxDrawdown',
  'minimizeDrawdown',
  'riskOfRuin',
  'consistency',
  'sharpe',
  'sortino',
  'rewardRisk',
  'recoveryFactor',
] as const;
export type GoalKind = (typeof GOAL_KINDS)[number];

/** A goal of the search for rules; a list of them holds each kind once, the most important first. */
export type EdgeGoal = {
  kind: GoalKind;
  /** In the kind's unit; null while none is set. */
  value: number | null;
  /** Rules that miss it come last, whatever else they meet. */
  strict: boolean;
};

/** Whether a figure should reach the value, stay within it, or only be as low as possible. */
export type GoalSense = 'target' | 'limit' | 'minimize';
export type GoalUnit = 'dollars' | 'days' | 'percent' | 'ratio' | 'none';

export const GOAL_INFO: Record<GoalKind, { label: string; sense: GoalSense; unit: GoalUnit }> = {
  profitTarget: { label: 'Profit target', sense: 'target', unit: 'dollars' },
  maxTradingDays: { label: 'Max trading days', sense: 'limit', unit: 'days' },
  passProbability: { label: 'Pass probability', sense: 'target', unit: 'percent' },
  dailyDrawdown: { label: 'Daily drawdown limit', sense: 'limit', unit: 'dollars' },
  maxDrawdown: { label: 'Maximum drawdown limit', sense: 'limit', unit: 'dollars' },
  minimizeDrawdown: { label: 'Minimize drawdown', sense: 'minimize', unit: 'none' },
  riskOfRuin: { label: 'Risk of ruin', sense: 'limit', unit: 'percent' },
  consistency: { label: 'Consistency (best day share)', sense: 'limit', unit: 'percent' },
  sharpe: { label: 'Sharpe ratio', sense: 'target', unit: 'ratio' },
  sortino: { label: 'Sortino ratio', sense: 'target', unit: 'ratio' },
  rewardRisk: { label: 'Reward-to-risk (realized)', sense: 'target', unit: 'ratio' },
  recoveryFactor: { label: 'Recovery factor', sense: 'target', unit: 'ratio' },
};

/** Goals about what may be lost. */
export const LOSS_GOALS: readonly GoalKind[] = ['dailyDrawdown', 'maxDrawdown', 'minimizeDrawdown', 'riskOfRuin'];

function isGoal(value: unknown): value is EdgeGoal {
  return (
    isRecord(value) &&
    isOneOf(value.kind, GOAL_KINDS) &&
    (value.value === null || (isFiniteNumber(value.value) && value.value >= 0)) &&
    typeof value.strict === 'boolean'
  );
}

export function isGoalList(value: unknown): value is EdgeGoal[] {
  return isListOf(value, isGoal) && new Set(value.map((goal) => goal.kind)).size === value.length;
}

export function goalValue(goals: readonly EdgeGoal[], kind: GoalKind): number | null {
  return goals.find((goal) => goal.kind === kind)?.value ?? null;
}

/** How many trading days an evaluation may take: the trader may want to pass in fewer than the firm allows. */
export function daysToPass(goals: readonly EdgeGoal[], allowed: number): number {
  return Math.min(allowed, goalValue(goals, 'maxTradingDays') ?? allowed);
}
