/*
 * Offers the two ways to space the points of a running result, and checks that an unknown value is
 * one of them. A new way has to be added to the type, the options and the check.
 */
import { isOneOf } from '../../shared/values/checks';

/** Where a running result has its points. */
export type BalanceBy = 'trade' | 'day';

export const BALANCE_BY: readonly { value: BalanceBy; label: string; title: string }[] = [
  { value: 'trade', label: 'Per trade', title: 'One point after each trade, in exit order' },
  { value: 'day', label: 'Per day', title: 'One point at the end of each trading day' },
];

export function isBalanceBy(value: unknown): value is BalanceBy {
  return isOneOf(value, ['trade', 'day']);
}
