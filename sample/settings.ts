/*
 * Stores the settings for the sample journal. Each group starts from the shared defaults and
 * overrides only what the sample needs, so other defaults carry through. Setup is marked as done
 * last, when the settings are in place.
 */
import type { Journal } from '../main/store/database';
import { markSetupDone, setCommissionSettings, setExcursionSettings, setTradingDay } from '../main/store/settings';
import { DEFAULT_COMMISSION_SETTINGS } from '../shared/accounts/commissions';
import { DEFAULT_TRADING_DAY } from '../shared/time/tradingDay';
import { MARKET_ZONE } from '../shared/time/zoneTime';
import { DEFAULT_EXCURSION_SETTINGS } from '../shared/trades/excursions';

/** The trader's choices that imports and measuring follow. */
export function setUp(journal: Journal, priceFolder: string): void {
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: MARKET_ZONE });
  // The 'price' source and the caller's folder belong together.
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, source: 'price', dataFolder: priceFolder });
  setCommissionSettings(journal, {
    ...DEFAULT_COMMISSION_SETTINGS,
    symbolRates: { MNQ: 1.24, MES: 1.24, MGC: 1.64 },
  });
  markSetupDone(journal);
}
