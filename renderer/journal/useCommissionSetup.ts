import { kestrune } from '../../bridge/client';
import { type CommissionSetup, DEFAULT_COMMISSION_SETTINGS } from '../../shared/accounts/commissions';
import { useLoaded } from '../kit/background/useLoaded';

const UNKNOWN: CommissionSetup = { settings: DEFAULT_COMMISSION_SETTINGS, accounts: [], symbols: [] };

/** All accounts and the rates: null until known, so that a page can wait for them, and none when they can't be read. */
export function useCommissionSetup(): CommissionSetup | null {
  const { value, failed } = useLoaded(kestrune.getCommissionSetup, []);
  return failed ? UNKNOWN : value;
}
