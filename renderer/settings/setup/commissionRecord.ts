/*
 * Pairs loading the commission setup with saving only its `settings`.
 */
import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../../kit/settingsRecord';

export const commissionRecord = settingsRecord(kestrune.getCommissionSetup, ({ settings }) =>
  kestrune.setCommissionSettings(settings),
);
