/*
 * Holds the ranges the balance chart can be cut to, their button texts, their length in months and
 * a check for values of unknown type.
 */
import { isOneOf } from '../../../shared/values/checks';

export type BalanceRange = 'all' | '6m' | '3m' | '1m';

export const BALANCE_RANGES: readonly { value: BalanceRange; label: string; title: string }[] = [
  { value: 'all', label: 'All', title: 'Every trade shown' },
  { value: '6m', label: '6M', title: 'The last 6 months' },
  { value: '3m', label: '3M', title: 'The last 3 months' },
  { value: '1m', label: '1M', title: 'The last month' },
];

/**
 * Null sets no limit: latestPoints then returns the points as they are.
 */
export const RANGE_MONTHS: Readonly<Record<BalanceRange, number | null>> = { all: null, '6m': 6, '3m': 3, '1m': 1 };

/**
 * The list is written out by hand, so a new range has to be added here too.
 */
export function isBalanceRange(value: unknown): value is BalanceRange {
  return isOneOf(value, ['all', '6m', '3m', '1m']);
}
