import type { Account } from '../../shared/accounts/accounts';
import { useCommissionSetup } from './useCommissionSetup';

/** As `useCommissionSetup`, for what needs no rates. */
export function useAccounts(): readonly Account[] | null {
  return useCommissionSetup()?.accounts ?? null;
}
