import type { StoredTrade } from '../trades/trade';
import { entryMinute } from './entryTime';
import { intoDay, minuteOfDay, type SessionTime } from './sessionTimes';
import { activePlatformZone } from './tradingDay';
import { instantOf, MARKET_ZONE, PC_ZONE } from './zoneTime';

/**
 * Tells the minute of a trade's entry that is held against these ranges. For the usual sessions it is New York's, moved
 * as they were: on the platform's own clock they would begin an hour early or late while only one of the two is on
 * summer time.
 */
export function sessionMinute(ranges: readonly SessionTime[]): (trade: Pick<StoredTrade, 'entryTime'>) => number {
  // A list is the usual one as a whole, or the trader's own.
  const ahead = ranges[0]?.ahead;
  if (ahead === undefined) return entryMinute;
  const zone = activePlatformZone() ?? PC_ZONE;
  return ({ entryTime }) => intoDay(minuteOfDay(instantOf(entryTime, zone), MARKET_ZONE) + ahead);
}
