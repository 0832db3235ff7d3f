import type { HeldAccount } from '../../../shared/accounts/heldAccounts';
import { leastActive } from '../../../shared/prop/leastRoom';
import type { StoredTrade } from '../../../shared/trades/trade';

/** What the only account held can still lose, if it is a running prop account; null otherwise. */
export function roomLeft(
  held: readonly Pick<HeldAccount, 'name' | 'displayName' | 'prop'>[],
  allTrades: readonly StoredTrade[],
): number | null {
  const account = held.length === 1 ? leastActive(held, allTrades) : null;
  return account && account.room > 0 ? account.room : null;
}
