import type { Account, PropReport } from '../../../shared/accounts/accounts';
import { partnerOf } from '../../../shared/prop/propJourney';
import { formatCurrency } from '../../../shared/values/format';

type PropAccount = Pick<PropReport, 'name' | 'displayName' | 'rules'>;

/**
 * The fees that the account at the other end of the link holds, in words; null for none. The reports add up those of both
 * accounts, also of one that was deleted: a fee entered on each of them would count twice.
 */
export function feesEnteredOnPartner(
  account: Omit<PropAccount, 'displayName'>,
  accounts: readonly Account[],
  kept: readonly PropReport[],
): string | null {
  const live = accounts.flatMap(({ name, displayName, prop }) => (prop ? [{ name, displayName, rules: prop }] : []));
  const partner = partnerOf<PropAccount>(account, [...live, ...kept]);
  if (!partner) return null;

  const { evaluationFee, activationFee } = partner.rules;
  const fees = [
    evaluationFee > 0 && `evaluation fee ${formatCurrency(evaluationFee)}`,
    activationFee > 0 && `activation fee ${formatCurrency(activationFee)}`,
  ].filter((fee) => fee !== false);
  return fees.length === 0 ? null : `Entered on ${partner.displayName} already: ${fees.join(', ')}.`;
}
