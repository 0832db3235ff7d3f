import { MAX_BALANCE } from '../../../shared/accounts/accounts';
import type { CommissionPlan, RateMap } from '../../../shared/accounts/commissions';
import type { PropRules } from '../../../shared/prop/propRules';
import { formatCurrency, plural, tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { typedAmount } from '../../../shared/values/typedAmount';
import { UNNAMED_ACCOUNT } from '../../journal/accountChoices';

export function rateCount(rates: RateMap): string {
  const count = Object.keys(rates).length;
  return count === 0 ? 'No rates set' : `${plural(count, 'rate')} set`;
}

/** A prop firm's account in three words: "Apex 50K evaluation". */
export function propSummary({ firm, size, phase }: PropRules): string {
  const [firstWord] = firm.trim().split(/\s+/);
  return `${firstWord || 'Prop'} ${size < 1000 ? size : `${Math.round(size / 1000)}K`} ${phase}`;
}

/** A starting balance as typed, "$50,000" say; empty means 0, and undefined that it is no amount. */
export function readBalance(text: string): number | undefined {
  const plain = text.replace(/[$\s]/g, '');
  if (plain === '') return 0;
  const amount = typedAmount(plain) ?? Number.NaN;
  return Math.abs(amount) <= MAX_BALANCE ? amount : undefined;
}

export function planText({ changes, accounts, totalBefore, totalAfter }: CommissionPlan): string {
  if (changes.length === 0) return NOTHING_CHANGES;
  const totals = `${formatCurrency(totalBefore)} → ${formatCurrency(totalAfter)}`;
  // What is paid more in commissions is missing from the result.
  const net = formatCurrency(roundCents(totalBefore - totalAfter));
  const verb = changes.length === 1 ? 'changes' : 'change';
  const where = accounts.map((name) => name || UNNAMED_ACCOUNT).join(', ');
  return `${tradeCount(changes.length)} ${verb} in ${where}: commissions ${totals}, so net P&L changes by ${net}. A backup is saved first.`;
}

export function keptText({ editedKept }: CommissionPlan): string {
  return `${tradeCount(editedKept)} ${editedKept === 1 ? 'keeps' : 'keep'} a commission you edited by hand.`;
}

/** Without a change no backup was made either. */
export function appliedText(changed: number): string {
  return changed === 0 ? NOTHING_CHANGES : `Updated ${tradeCount(changed)}. A backup was saved first.`;
}

const NOTHING_CHANGES = 'No trades would change.';
