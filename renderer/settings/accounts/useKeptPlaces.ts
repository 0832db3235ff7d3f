import { useEffect, useMemo, useRef } from 'react';
import type { Account } from '../../../shared/accounts/accounts';

/**
 * The accounts in the order in which they were drawn before, each new one behind the account that it follows in the sorted
 * list. A list that sorts itself anew when a name is left would take away the button whose press has left it.
 */
export function useKeptPlaces(sorted: readonly Account[]): readonly Account[] {
  const drawn = useRef<readonly Account[]>([]);
  const accounts = useMemo(() => {
    const byName = new Map(sorted.map((account) => [account.name, account]));
    const placed = drawn.current.flatMap(({ name }) => byName.get(name) ?? []);
    let next = 0;
    for (const account of sorted) {
      if (!placed.includes(account)) placed.splice(next, 0, account);
      next = placed.indexOf(account) + 1;
    }
    return placed;
  }, [sorted]);
  useEffect(() => {
    drawn.current = accounts;
  });
  return accounts;
}
