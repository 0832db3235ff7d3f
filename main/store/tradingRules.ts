import { setTradingDay } from '../../shared/time/tradingDay';
import { PC_ZONE } from '../../shared/time/zoneTime';
import { setRiskSettings } from '../../shared/trades/risk';
import { setSymbolGrouping } from '../../shared/trades/symbolGrouping';
import type { Journal } from './database';
import { getRiskSettings, getSymbolGrouping, getTradingDay } from './settings';

/**
 * Makes the journal's rules of risk, trading days and markets those that every figure of this process is worked out
 * under. Call it when a journal has been opened and when one of the three settings has been stored.
 */
export function followTradingRules(journal: Journal): void {
  setRiskSettings(getRiskSettings(journal));
  setTradingDay(getTradingDay(journal), PC_ZONE);
  setSymbolGrouping(getSymbolGrouping(journal));
}
