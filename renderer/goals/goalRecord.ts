import { kestrune } from '../../bridge/client';
import { settingsRecord } from '../kit/settingsRecord';

/** The trader's goals. */
export const goalRecord = settingsRecord(
  () => kestrune.getGoals(),
  (goals) => kestrune.setGoals(goals),
);
