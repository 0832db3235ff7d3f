import { isCalendarDay } from '../time/days';
import { isFiniteNumber, isListOf, isOneOf, isRecord, isText } from '../values/checks';

/** Goals that follow the money and the fate of prop-firm accounts, not trades. */
const PROP_GOAL_TYPES = [
  'propExpense',
  'propReturn',
  'propBlown',
  'propPassed',
  'propPayouts',
  'propPaid',
  'propNet',
] as const;
export type PropGoalType = (typeof PROP_GOAL_TYPES)[number];

export const GOAL_TYPES = [
  'profit',
  'winRate',
  'maxLoss',
  'checklist',
  'streak',
  'trades',
  ...PROP_GOAL_TYPES,
] as const;
export type GoalType = (typeof GOAL_TYPES)[number];

const GOAL_PERIODS = ['day', 'week', 'month', 'quarter', 'year'] as const;
export type GoalPeriod = (typeof GOAL_PERIODS)[number];

export type Goal = {
  id: string;
  title: string;
  type: GoalType;
  period: GoalPeriod;
  /** The figure aimed at, or the ceiling. */
  target: number;
  /** Of the money goals; the others keep "dollars". */
  unit: 'dollars' | 'r';
  /** Names of the accounts that count; none means all. */
  accounts: string[];
  start: string;
  /** Last day of a goal that doesn't repeat. */
  end?: string;
  /** Flag the goal when it is at risk, behind or breached. */
  warn: boolean;
  /** Every period from the start, or only the one that begins there. */
  repeat: boolean;
};

export const MAX_GOALS = 30;
export const MAX_TARGET = 1_000_000_000;

export function isPropGoal(type: GoalType): type is PropGoalType {
  return isOneOf(type, PROP_GOAL_TYPES);
}

/** Goals measured in dollars or R, as the trader chose. */
export function isMoneyGoal(type: GoalType): boolean {
  return type === 'profit' || type === 'maxLoss';
}

export function isPercentGoal(type: GoalType): boolean {
  return type === 'winRate' || type === 'checklist';
}

/** Goals that count something, so that their target is a whole number. */
export function isWholeGoal(type: GoalType): boolean {
  return isOneOf(type, ['trades', 'streak', 'propBlown', 'propPassed', 'propPayouts']);
}

/** Goals whose target is a most, not a least. */
export function isCeilingGoal(type: GoalType): boolean {
  return type === 'propExpense' || type === 'propBlown';
}

/** Goals judged day by day. */
export function isDailyRule(type: GoalType): boolean {
  return type === 'maxLoss' || type === 'trades';
}

export function isGoal(value: unknown): value is Goal {
  return (
    isRecord(value) &&
    isText(value.id, 40, 1) &&
    isText(value.title, 80) &&
    value.title.trim() !== '' &&
    isOneOf(value.type, GOAL_TYPES) &&
    isOneOf(value.period, GOAL_PERIODS) &&
    isTarget(value.target, value.type) &&
    isOneOf(value.unit, ['dollars', 'r']) &&
    isListOf(value.accounts, isAccount, 100) &&
    isCalendarDay(value.start) &&
    (value.end === undefined || (isCalendarDay(value.end) && value.end >= value.start)) &&
    typeof value.warn === 'boolean' &&
    typeof value.repeat === 'boolean'
  );
}

function isTarget(value: unknown, type: GoalType): boolean {
  if (!isFiniteNumber(value) || value <= 0) return false;
  if (isWholeGoal(type) && !Number.isInteger(value)) return false;
  return value <= (isPercentGoal(type) ? 100 : MAX_TARGET);
}

function isAccount(value: unknown): value is string {
  return isText(value, 200, 1);
}

export function isGoals(value: unknown): value is Goal[] {
  return isListOf(value, isGoal, MAX_GOALS);
}

/** Reads stored goals, leaving out what can't be read. */
export function readGoals(value: unknown): Goal[] {
  return Array.isArray(value) ? value.slice(0, MAX_GOALS).map(upgradeGoal).filter(isGoal) : [];
}

/** Brings a goal forward that was stored when goals had a kind; anything else stays as it is. */
function upgradeGoal(value: unknown): unknown {
  if (!isRecord(value) || 'type' in value) return value;
  const kept = { id: value.id, title: value.title, unit: 'dollars', accounts: [], warn: false };
  const always = { start: '2000-01-01', repeat: true };
  switch (value.kind) {
    case 'profit':
      return { ...kept, type: 'profit', period: value.period, target: value.target, ...always };
    case 'deadline': {
      const { target, start, deadline: end } = value;
      return { ...kept, type: 'profit', period: 'month', target, start, end, repeat: false };
    }
    case 'process': {
      const type = value.rule === 'maxTrades' ? 'trades' : 'maxLoss';
      return { ...kept, type, period: 'month', target: value.limit, ...always };
    }
    default:
      return value;
  }
}
