import { createContext, useContext } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { naturalOrder } from './naturalOrder';

/** Stands for the account of trades that came without one. */
export const UNNAMED_ACCOUNT = 'Unnamed account';

/** An account as trades carry it, with the name that the trader reads. */
export type AccountChoice = { name: string; displayName: string };

export const AccountChoicesContext = createContext<readonly AccountChoice[]>([]);

export function useAccountChoices(): readonly AccountChoice[] {
  return useContext(AccountChoicesContext);
}

export function accountChoices(trades: readonly StoredTrade[]): AccountChoice[] {
  const displayNames = new Map<string, string>();
  for (const { account, accountName } of trades) displayNames.set(account, accountName || account || UNNAMED_ACCOUNT);
  return [...displayNames]
    .map(([name, displayName]) => ({ name, displayName }))
    .sort((a, b) => naturalOrder.compare(a.displayName, b.displayName));
}
