import type { HeldAccount } from '../../../shared/accounts/heldAccounts';
import { liveReports } from '../../../shared/prop/propAccountReports';
import { outcomeOf } from '../../../shared/prop/propOverview';
import type { StoredTrade } from '../../../shared/trades/trade';

/** What the only account held can still lose, if it is a running prop account; null otherwise. */
export function roomLeft(
  held: readonly Pick<HeldAccount, 'name' | 'displayName' | 'prop'>[],
  allTrades: readonly StoredTrade[],
): number | null {
  const [account] = held;
  if (held.length !== 1 || !account?.prop || account.prop.drawdown <= 0) return null;
  const [report] = liveReports([account], allTrades);
  return report && outcomeOf(report) === 'active' && report.status.room > 0 ? report.status.room : null;
}
