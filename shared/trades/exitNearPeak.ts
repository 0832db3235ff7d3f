import { roundCents } from '../values/money';
import { findContract, ticksOf } from './contracts';
import { type PostExit, stoppedOut } from './excursions';
import type { StoredTrade } from './trade';

type ClosedTrade = Pick<StoredTrade, 'symbol' | 'direction' | 'entryPrice' | 'exitPrice' | 'exits' | 'stopPrice'>;

/**
 * Whether at most a tick, or a tenth of the whole move, was left after the last exit; null when that was at the stop,
 * where nobody chose to leave.
 */
export function exitNearPeak(trade: ClosedTrade, after: PostExit): boolean | null {
  const { direction, entryPrice, exitPrice, exits } = trade;
  const last = exits.reduce((last, exit) => (exit.time < last.time ? last : exit), { price: exitPrice, time: '' });
  if (stoppedOut(trade, last.price, trade.stopPrice)) return null;
  const spec = findContract(trade.symbol);
  if (!spec) return false;
  const ticksTo = (price: number) => ticksOf(direction === 'long' ? price - entryPrice : entryPrice - price, spec);
  const made = ticksTo(last.price);
  // What followed is counted from the average exit, which partials move away from the last one.
  const left = roundCents(ticksTo(exitPrice) + after.ticks - made);
  return left <= Math.max(1, 0.1 * Math.max(0, made + left));
}
