import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../../kit/preferences/settingsRecord';

/** Until the trader changes a session, the back end answers the usual ones on the platform's clock. */
export const sessionTimesRecord = settingsRecord(kestrune.getSessionTimes, kestrune.setSessionTimes);
