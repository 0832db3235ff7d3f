import type { Account } from '../../../shared/accounts/accounts';
import type { SimPoint } from '../../../shared/edge/simulation/simulate';
import { liveReports } from '../../../shared/prop/propAccountReports';
import { outcomeOf } from '../../../shared/prop/propOverview';
import type { StoredTrade } from '../../../shared/trades/trade';

/** What the running prop account can still lose that alone took the trades; null for other accounts, and for several. */
export function roomLeft(
  taken: readonly Pick<SimPoint, 'trade'>[],
  accounts: readonly Pick<Account, 'name' | 'displayName' | 'prop'>[],
  allTrades: readonly StoredTrade[],
): number | null {
  const account = accounts.find(({ name }) => name === taken[0]?.trade.account);
  if (!account?.prop || account.prop.drawdown <= 0) return null;
  if (taken.some(({ trade }) => trade.account !== account.name)) return null;
  const [report] = liveReports([account], allTrades);
  return report && outcomeOf(report) === 'active' && report.status.room > 0 ? report.status.room : null;
}
