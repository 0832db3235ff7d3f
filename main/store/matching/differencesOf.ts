import type { Incoming, StoredFill } from './comparedTrades';
import { isWithinSecond } from './entryWindow';
import { isSameTrade } from './sameTrade';

/** What tells two records apart, the weightiest first, or nothing where they can't be the same trade. */
export function differencesOf(incoming: Incoming, stored: StoredFill): number[] | undefined {
  if (!isSameTrade(incoming, stored)) return undefined;
  const { trade, key, clockChange } = incoming;
  return [
    clockChange,
    trade.sourceId && trade.sourceId === stored.sourceId ? 0 : 1,
    priceDifference(trade.entryPrice, stored.entryPrice),
    priceDifference(trade.exitPrice, stored.exitPrice ?? trade.exitPrice),
    key === stored.key ? 0 : 1,
    // The trader may have corrected it to what its neighbour is.
    stored.key === null ? 1 : 0,
    timeDifference(trade.entryTime, stored.entryTime) +
      timeDifference(trade.exitTime, stored.exitTime ?? trade.exitTime),
    stored.deleted ? 1 : 0,
    trade.symbol === stored.symbol ? 0 : 1,
  ];
}

/** To find the nearest of several prices; finer than any tick is only the rounding of an average. */
export function priceDifference(price: number, other: number): number {
  return Math.round(Math.abs(price - other) * 1e8);
}

/**
 * A Trades list or another journal may hold whole seconds only, so that a trade of the same second is nearer than one of
 * the next.
 */
export function timeDifference(time: string, other: string): number {
  if (time.slice(0, 23) === other.slice(0, 23)) return 0;
  if (time.slice(0, 19) === other.slice(0, 19)) return 1;
  return isWithinSecond(time, other) ? 2 : 3;
}
