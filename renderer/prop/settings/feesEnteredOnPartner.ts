import type { Account } from '../../../shared/accounts/accounts';
import { evaluationOf } from '../../../shared/prop/propJourney';
import type { PropRules } from '../../../shared/prop/propRules';
import { formatCurrency } from '../../../shared/values/format';

/**
 * The fees that the account at the other end of the link holds, in words; null for none. The reports add up those of both
 * accounts: a fee entered on each of them would count twice.
 */
export function feesEnteredOnPartner(
  name: string,
  { phase, fundedAccount }: PropRules,
  accounts: readonly Account[],
): string | null {
  const propAccounts = accounts.flatMap(({ prop: rules, ...account }) => (rules ? [{ ...account, rules }] : []));
  const partner =
    phase === 'funded'
      ? evaluationOf(name, propAccounts)
      : propAccounts.find((account) => account.name === fundedAccount);
  if (!partner) return null;

  const { evaluationFee, activationFee } = partner.rules;
  const fees = [
    evaluationFee > 0 && `evaluation fee ${formatCurrency(evaluationFee)}`,
    activationFee > 0 && `activation fee ${formatCurrency(activationFee)}`,
  ].filter((fee) => fee !== false);
  return fees.length === 0 ? null : `Entered on ${partner.displayName} already: ${fees.join(', ')}.`;
}
