import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../../kit/preferences/settingsRecord';

export const tradingDayRecord = settingsRecord(kestrune.getTradingDay, kestrune.setTradingDay);
