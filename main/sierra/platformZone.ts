import { platformZoneOf } from '../../shared/tradingDay';
import { PC_ZONE } from '../../shared/zoneTime';
import type { Journal } from '../store/database';
import { getTradingDay } from '../store/settings';

/** The zone in which Sierra Chart records its times. */
export function platformZone(journal: Journal): string {
  return platformZoneOf(getTradingDay(journal), PC_ZONE);
}
