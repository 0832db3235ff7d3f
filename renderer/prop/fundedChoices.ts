/*
 * Builds the accounts offered when an evaluation is linked to the funded account it became.
 * Accounts already set up as funded form the first group, those without prop rules the second, and
 * both go through one helper that marks an account another evaluation is linked to. A group
 * without accounts is dropped, so the result can be an empty array.
 */
import type { Account } from '../../shared/accounts/accounts';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { formatCurrency, tradeCount } from '../../shared/values/format';

type FundedChoice = { name: string; displayName: string; detail: string; isTaken: boolean };
type FundedChoices = { title: string; list: FundedChoice[] }[];

/** The accounts that an evaluation can have become. */
export function fundedChoices(
  evaluation: PropAccountReport,
  accounts: readonly Account[],
  reports: readonly PropAccountReport[],
): FundedChoices {
  const choice = ({ name, displayName }: Account, detail: string): FundedChoice => {
    // The evaluation is left out by identity, so its own present link does not count as taken. It
    // must therefore be the very object found in `reports`, not a copy.
    const other = reports.find(
      (report) => report !== evaluation && report.rules.phase === 'evaluation' && report.rules.fundedAccount === name,
    );
    return {
      name,
      displayName,
      detail: other ? `Already linked to ${other.displayName}` : detail,
      isTaken: other !== undefined,
    };
  };
  const size = formatCurrency(evaluation.rules.size);
  const funded = accounts.flatMap((account) => {
    const { prop, trades } = account;
    if (prop?.phase !== 'funded') return [];
    return [choice(account, [prop.firm || 'Prop firm', formatCurrency(prop.size), tradeCount(trades)].join(' · '))];
  });
  const others = accounts
    .filter(({ name, prop }) => prop === null && name !== evaluation.name)
    .map((account) => choice(account, `${tradeCount(account.trades)} · set up as funded ${size}`));
  return [
    { title: 'Funded prop accounts', list: funded },
    { title: 'Other accounts', list: others },
  ].filter(({ list }) => list.length > 0);
}
