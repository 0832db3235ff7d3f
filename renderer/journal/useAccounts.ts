import { kestrune } from '../../bridge/client';
import type { Account } from '../../shared/accounts/accounts';
import { useLoaded } from '../kit/background/useLoaded';

const NO_ACCOUNTS: readonly Account[] = [];

/** All accounts: null until known, so that a page can wait for them, and none when they can't be read. */
export function useAccounts(): readonly Account[] | null {
  const { value, failed } = useLoaded(kestrune.getCommissionSetup, []);
  return failed ? NO_ACCOUNTS : (value?.accounts ?? null);
}
