import { kestrune } from '../../bridge/client';
import { settingsRecord } from '../kit/preferences/settingsRecord';

/** The trader's goals. */
export const goalRecord = settingsRecord(
  () => kestrune.getGoals(),
  (goals) => kestrune.setGoals(goals),
);
