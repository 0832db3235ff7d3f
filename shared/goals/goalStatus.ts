import type { PropEvent } from '../prop/propEvents';
import type { WeekStart } from '../time/weeks';
import type { RMode } from '../trades/risk';
import type { TagGroup } from '../trades/tags';
import { percentOf } from '../values/percentOf';
import { type DayRange, elapsedDays } from './goalPeriods';
import type { Goal } from './goals';

/** What goals are measured with besides the trades. */
export type GoalContext = {
  today: string;
  weekStart: WeekStart;
  rMode: RMode;
  /** All of the trader's lists. */
  checklists: readonly TagGroup[];
  /** Days whose session has notes or tags. */
  diaryDays: ReadonlySet<string>;
  propEvents: readonly PropEvent[];
};

export type GoalStatus = 'reached' | 'onTrack' | 'atRisk' | 'behind' | 'broken' | 'noDays' | 'notStarted';

export type GoalMeasure = {
  /** Null while there is nothing to measure. */
  current: number | null;
  /** How many trades, days or events the figure comes from. */
  of: number;
  /** How full the goal's bar is, from 0 to 1. */
  fraction: number;
  reached: boolean;
  status: GoalStatus;
  /** Trades that a goal in R leaves out, since they have no risk. */
  withoutRisk?: number;
  /** The day that broke a daily rule worst. */
  worst?: { day: string; value: number };
};

export type GoalProgress = GoalMeasure & DayRange & { goal: Goal };

/** Nothing to measure yet. */
export function unmeasured(status: 'noDays' | 'notStarted', of = 0): GoalMeasure {
  return { current: null, of, fraction: 0, reached: false, status };
}

// Percentages and shares carry noise in their last digits.
const NOISE = 1e-9;

export function isAtLeast(value: number, target: number): boolean {
  return value >= target - NOISE;
}

/** A percentage target is missed by little when four fifths of it are there. */
export function isNearTarget(current: number, target: number): boolean {
  return isAtLeast(current, 0.8 * target);
}

/** Where an even pace stands today. */
export function expectedBy(target: number, range: DayRange, today: string): number {
  const { gone, total } = elapsedDays(range, today);
  return (target * gone) / total;
}

/** Of a goal that fills up over its range and is reached as soon as it is full. */
export function filling(current: number, of: number, target: number, expected: number): GoalMeasure {
  const reached = isAtLeast(current, target);
  return { current, of, fraction: clamp(current / target), reached, status: paceStatus(reached, current, expected) };
}

function paceStatus(reached: boolean, current: number, expected: number): GoalStatus {
  if (reached) return 'reached';
  if (isAtLeast(current, expected)) return 'onTrack';
  return current > 0 ? 'atRisk' : 'behind';
}

/** Whether a share meets a target in percent, as shown or in full: one win of three meets 33.33. */
export function meetsPercent(share: number, target: number): boolean {
  return isAtLeast(Math.max(percentOf(share), share * 100), target);
}

export function clamp(value: number): number {
  return Math.min(1, Math.max(0, value));
}
