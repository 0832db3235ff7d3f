import type { StoredTrade } from '../trades/trade';
import { entryMinute } from './entryTime';
import { intoDay, type SessionTime } from './sessionTimes';
import { activePlatformZone } from './tradingDay';
import { instantOf, MARKET_ZONE, PC_ZONE, wallMs } from './zoneTime';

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
  return (trade) => intoDay(entryMinute(trade) - aheadOfMarket(trade.entryTime, zone) + ahead);
}

/** By zone and day; null for days on which a clock is changed. */
const known = new Map<string, Map<string, number | null>>();

/** How many minutes the zone's clock was ahead of New York's at a time that it showed. */
function aheadOfMarket(local: string, zone: string): number {
  let days = known.get(zone);
  if (!days) {
    days = new Map();
    known.set(zone, days);
  }
  const day = local.slice(0, 10);
  let ahead = days.get(day);
  if (ahead === undefined) {
    ahead = aheadAllDay(day, zone);
    days.set(day, ahead);
  }
  return ahead ?? aheadAt(instantOf(local, zone), zone);
}

function aheadAllDay(day: string, zone: string): number | null {
  const start = instantOf(`${day}T00:00:00`, zone);
  const end = instantOf(`${day}T23:59:59`, zone);
  const isChanged = [zone, MARKET_ZONE].some((clock) => wallMs(end, clock) - wallMs(start, clock) !== end - start);
  return isChanged ? null : aheadAt(start, zone);
}

function aheadAt(instant: number, zone: string): number {
  return (wallMs(instant, zone) - wallMs(instant, MARKET_ZONE)) / 60_000;
}
