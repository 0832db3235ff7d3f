/*
 * Ties loading the commission setup to saving it: the whole setup is read, but only its `settings`
 * are written back.
 */
import { kestrune } from '../../../bridge/client';
import type { CommissionSetup } from '../../../shared/accounts/commissions';
import { settingsRecord } from '../../kit/preferences/settingsRecord';

export const commissionRecord = settingsRecord(kestrune.getCommissionSetup, ({ settings }: CommissionSetup) =>
  kestrune.setCommissionSettings(settings),
);
