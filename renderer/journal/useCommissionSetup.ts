import { kestrune } from '../../bridge/client';
import { type CommissionSetup, DEFAULT_COMMISSION_SETTINGS } from '../../shared/accounts/commissions';
import { useLoaded } from '../kit/background/useLoaded';

const UNKNOWN: CommissionSetup = { settings: DEFAULT_COMMISSION_SETTINGS, accounts: [], symbols: [] };

/**
 * All accounts and the rates: null until known, so that a page can wait for them, and none when they can't be read.
 * Asked for anew when `isEmpty` changes: with the first trades come their accounts, and the setup before may have set a rate.
 */
export function useCommissionSetup(isEmpty = false): CommissionSetup | null {
  const { value, failed } = useLoaded(kestrune.getCommissionSetup, [isEmpty]);
  return failed ? UNKNOWN : value;
}
