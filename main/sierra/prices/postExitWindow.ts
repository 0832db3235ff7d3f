import { nextTradingDayStart } from '../../../shared/time/tradingDay';
import { PC_ZONE } from '../../../shared/time/zoneTime';
import type { Journal } from '../../store/database';
import { getPostExitSettings, getTradingDay } from '../../store/settings';

const MINUTE_MS = 60_000;

/** How long a trade is followed after its exit; `capEnds` tells that the trader's limit comes before the day's end. */
export type PostExitWindow = { until: number; capEnds: boolean };

/** Reads the settings once and answers the window of any exit. */
export function postExitWindow(journal: Journal): (exitTime: number) => PostExitWindow {
  const { capMinutes } = getPostExitSettings(journal);
  const tradingDay = getTradingDay(journal);
  return (exitTime) => {
    const dayEnd = nextTradingDayStart(exitTime, tradingDay, PC_ZONE);
    const capEnd = capMinutes > 0 ? exitTime + capMinutes * MINUTE_MS : Number.POSITIVE_INFINITY;
    return { until: Math.min(capEnd, dayEnd), capEnds: capEnd < dayEnd };
  };
}
