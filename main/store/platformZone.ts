import { platformZoneOf } from '../../shared/time/tradingDay';
import { PC_ZONE } from '../../shared/time/zoneTime';
import type { Journal } from './database';
import { getTradingDay } from './settings';

/** The zone in which Sierra Chart records its times. */
export function platformZone(journal: Journal): string {
  return platformZoneOf(getTradingDay(journal), PC_ZONE);
}
