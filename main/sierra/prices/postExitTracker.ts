/*
 * Follows the price bars after a trade's exit and keeps the best price in the trade's favour, with
 * the moment it was reached. Bars have to go to add in time order, because a bar that reaches the
 * stop freezes the best price for good. After the last bar, result turns that price into ticks,
 * dollars and seconds and names what ended the tracking.
 */
import { ticksOf } from '../../../shared/trades/contracts';
import { type PostExit, type PostExitEnd, stoppedOut } from '../../../shared/trades/excursions';
import { roundCents } from '../../../shared/values/money';
import type { PostExitWindow } from './postExitWindow';
import type { PriceBar } from './priceBars';
import type { TimedTrade } from './timedTrade';

/** Finds how far the price ran in the trade's favour after the exit, had the whole position been held on. */
export class PostExitTracker {
  hasStopped: boolean;
  private bestPrice: number;
  private bestTime: number;

  constructor(
    private readonly trade: TimedTrade,
    private readonly window: PostExitWindow,
  ) {
    this.hasStopped = stoppedOut(trade, trade.exitPrice, trade.stopPrice);
    this.bestPrice = trade.exitPrice;
    this.bestTime = trade.exitTime;
  }

  add({ time, high, highTime, low, lowTime }: PriceBar): void {
    const { trade } = this;
    // A bar exactly at the exit is left out; one exactly at the window's end still counts.
    if (this.hasStopped || time <= trade.exitTime || time > this.window.until) return;
    const isLong = trade.direction === 'long';
    // The stop is tested first, so a bar that holds both the stop and a new best price leaves the
    // best as it was.
    if (stoppedOut(trade, isLong ? low : high, trade.stopPrice)) {
      this.hasStopped = true;
    } else if (isLong ? high > this.bestPrice : low < this.bestPrice) {
      this.bestPrice = isLong ? high : low;
      this.bestTime = isLong ? highTime : lowTime;
    }
  }

  /** `dataEnd` is the last moment that the price file covers. */
  result(dataEnd: number): PostExit {
    const { direction, exitPrice, exitTime, quantity, spec } = this.trade;
    const { bestPrice } = this;
    // Long from an exit at 5802 to a best of 5806, with ticks of 0.25: 4 points are 16 ticks.
    const ticks = Math.max(0, ticksOf(direction === 'long' ? bestPrice - exitPrice : exitPrice - bestPrice, spec));
    return {
      bestPrice,
      ticks,
      dollars: roundCents(ticks * spec.tickValue * quantity),
      secondsToBest: Math.round((this.bestTime - exitTime) / 1000),
      end: this.end(dataEnd),
      until: this.window.until,
    };
  }

  private end(dataEnd: number): PostExitEnd {
    if (this.hasStopped) return 'stop';
    if (dataEnd < this.window.until) return 'open';
    return this.window.capEnds ? 'cap' : 'day';
  }
}
