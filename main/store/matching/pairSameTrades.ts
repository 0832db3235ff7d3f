import { pairTrades } from './pairTrades';
import { type ImportedFill, isSameMoment, type Route, sameTradeFinder } from './sameTrade';
import type { StoredTradeFill } from './storedFills';

/** The stored trade that each of a batch repeats, by the places given. */
export function pairSameTrades(
  batch: readonly { index: number; trade: ImportedFill }[],
  stored: readonly StoredTradeFill[],
  route: Route,
): Map<number, StoredTradeFill> {
  return pairTrades(batch, sameTradeFinder(stored, route), furtherDifferences);
}

function furtherDifferences(trade: ImportedFill, stored: StoredTradeFill): number[] {
  return [
    timeDifference(trade.entryTime, stored.entryTime) + timeDifference(trade.exitTime, stored.exitTime),
    stored.deleted ? 1 : 0,
    trade.symbol === stored.symbol ? 0 : 1,
  ];
}

/**
 * A Trades list or another journal may hold whole seconds only, so that a trade of the same second is nearer than one of
 * the next.
 */
export function timeDifference(time: string, other: string): number {
  if (time.slice(0, 23) === other.slice(0, 23)) return 0;
  if (time.slice(0, 19) === other.slice(0, 19)) return 1;
  return isSameMoment(time, other) ? 2 : 3;
}
