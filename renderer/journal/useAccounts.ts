import { kestrune } from '../../bridge/client';
import type { Account } from '../../shared/accounts/accounts';
import { useLoaded } from '../kit/background/useLoaded';

const NO_ACCOUNTS: readonly Account[] = [];

/** For a page that waits with its first drawing, so that nothing on it changes at once: null until known. */
export function useAccounts(): readonly Account[] | null {
  const { value, failed } = useLoaded(kestrune.getCommissionSetup, []);
  return failed ? NO_ACCOUNTS : (value?.accounts ?? null);
}
