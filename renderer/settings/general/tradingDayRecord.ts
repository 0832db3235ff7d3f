/*
 * Pairs the trading day's bridge getter and setter as one record.
 */
import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../settingsRecord';

export const tradingDayRecord = settingsRecord(kestrune.getTradingDay, kestrune.setTradingDay);
