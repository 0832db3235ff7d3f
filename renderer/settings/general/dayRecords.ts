import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../settingsRecord';

export const tradingDayRecord = settingsRecord(kestrune.getTradingDay, kestrune.setTradingDay);

/** Until the trader changes a session, the back end answers the usual ones on the platform's clock. */
export const sessionTimesRecord = settingsRecord(kestrune.getSessionTimes, kestrune.setSessionTimes);
