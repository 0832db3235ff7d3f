import type { PropRules } from '../../../shared/prop/propRules';
import { formatCurrency, plural } from '../../../shared/values/format';

/** What the trader recorded of an account that other rules, or none, would take away; in words, null for nothing. */
export function recordsLost(now: PropRules, next: PropRules | null): string | null {
  const goes = (field: keyof PropRules) => now[field] !== next?.[field];
  const fees = (goes('evaluationFee') ? now.evaluationFee : 0) + (goes('activationFee') ? now.activationFee : 0);
  const lost = [
    now.payouts.length > 0 && goes('payouts') && plural(now.payouts.length, 'payout'),
    fees > 0 && `${formatCurrency(fees)} in fees`,
    now.startDate !== null && goes('startDate') && 'the start date',
    now.fundedAccount !== null && goes('fundedAccount') && 'the link to its funded account',
  ].filter((text) => text !== false);
  return lost.length === 0 ? null : lost.join(', ');
}
