import { kestrune } from '../../../bridge/client';
import type { CommissionSetup } from '../../../shared/accounts/commissions';
import { settingsRecord } from '../../kit/settingsRecord';

export const commissionRecord = settingsRecord(kestrune.getCommissionSetup, ({ settings }: CommissionSetup) =>
  kestrune.setCommissionSettings(settings),
);
