/*
 * Holds the fixed texts for choosing a goal: the kinds on offer, the label and hint of the target
 * field, and the periods. The entries are tied together by goal type, so a chosen kind's type
 * finds its label and its hint. The two records must cover each goal type, or the code won't
 * compile. The lists have no such check: a new type has to be added to one of them by hand to be
 * offered there.
 */
import type { GoalPeriod, GoalType } from './goals';

export type GoalKind = { type: GoalType; label: string; hint: string };

/** The goals about trading, as they are offered. */
export const GOAL_KINDS: readonly GoalKind[] = [
  { type: 'profit', label: 'Profit', hint: 'Net P&L target' },
  { type: 'winRate', label: 'Win rate', hint: 'Min % winners' },
  { type: 'maxLoss', label: 'Max loss', hint: 'Daily loss cap' },
  { type: 'checklist', label: 'Checklist', hint: '% completed' },
  { type: 'streak', label: 'Streak', hint: 'Diary days' },
  { type: 'trades', label: 'Trades', hint: 'Max per day' },
];

/**
 * Kept apart from the trading goals. Each of these types has a fixed suffix in the target hints,
 * so none of them offers a choice of unit.
 */
export const PROP_GOAL_KINDS: readonly GoalKind[] = [
  { type: 'propExpense', label: 'Max expense', hint: 'Fees at most' },
  { type: 'propReturn', label: 'Return on cost', hint: 'Min % back' },
  { type: 'propPassed', label: 'Passed', hint: 'Evaluations' },
  { type: 'propBlown', label: 'Blown', hint: 'Accounts at most' },
  { type: 'propPayouts', label: 'Payouts', hint: 'Number of' },
  { type: 'propPaid', label: 'Paid out', hint: 'Total $' },
  { type: 'propNet', label: 'Prop profit', hint: 'Payouts − fees' },
];

/**
 * The wording tells which way a target works: "Most" and "cap" mark a limit to stay under, as for
 * fees or trades a day, while the others are amounts to reach.
 */
export const TARGET_LABEL: Record<GoalType, string> = {
  profit: 'Target',
  winRate: 'Target (%)',
  maxLoss: 'Daily loss cap',
  checklist: 'Target (% of trades)',
  streak: 'Days in a row',
  trades: 'Most trades a day',
  propExpense: 'Most spent on fees',
  propReturn: 'Return on cost (%)',
  propPassed: 'Evaluations to pass',
  propBlown: 'Most accounts blown',
  propPayouts: 'Payouts to take',
  propPaid: 'Paid out',
  propNet: 'Payouts less fees',
};

/** What the target field shows; without a suffix it offers the unit instead. */
export const TARGET_HINT: Record<GoalType, { placeholder: string; suffix?: string }> = {
  profit: { placeholder: '1,000.00' },
  winRate: { placeholder: '50', suffix: '%' },
  maxLoss: { placeholder: '250.00' },
  checklist: { placeholder: '50', suffix: '%' },
  streak: { placeholder: '5', suffix: 'days' },
  trades: { placeholder: '3', suffix: 'a day' },
  propExpense: { placeholder: '500.00', suffix: '$' },
  propReturn: { placeholder: '100', suffix: '%' },
  propPassed: { placeholder: '2', suffix: 'evaluations' },
  propBlown: { placeholder: '1', suffix: 'accounts' },
  propPayouts: { placeholder: '3', suffix: 'payouts' },
  propPaid: { placeholder: '5,000.00', suffix: '$' },
  propNet: { placeholder: '2,000.00', suffix: '$' },
};

/**
 * From the shortest to the longest. The type checks each value, but not that every period is
 * listed.
 */
export const PERIOD_OPTIONS: readonly { value: GoalPeriod; label: string }[] = [
  { value: 'day', label: 'Day' },
  { value: 'week', label: 'Week' },
  { value: 'month', label: 'Month' },
  { value: 'quarter', label: 'Quarter' },
  { value: 'year', label: 'Year' },
];
