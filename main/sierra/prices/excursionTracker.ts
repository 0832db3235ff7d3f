import { roundCents } from '../../../shared/values/money';
import { OpenPosition } from './openPosition';
import type { PriceBar } from './priceBars';
import type { TimedTrade } from './timedTrade';

/** Finds the best and the worst open profit of a trade, of the contracts still open at each price. */
export class ExcursionTracker {
  /** The highest and the lowest price while the position was open. */
  high = Number.NEGATIVE_INFINITY;
  low = Number.POSITIVE_INFINITY;
  private best = 0;
  private worst = 0;
  private readonly position: OpenPosition;

  constructor(private readonly trade: TimedTrade) {
    this.position = new OpenPosition(trade);
  }

  get isClosed(): boolean {
    return this.position.quantity <= 0;
  }

  add({ time, high, low }: PriceBar): void {
    this.position.moveTo(time);
    if (this.isClosed) return;
    this.high = Math.max(this.high, high);
    this.low = Math.min(this.low, low);
    const profits = [this.position.openProfit(high), this.position.openProfit(low)];
    this.best = Math.max(this.best, ...profits);
    this.worst = Math.min(this.worst, ...profits);
  }

  /** A fill can be worse or better than any price traded, so the trade's own result counts too. */
  result(): { mfe: number; mae: number } {
    const { grossPnl } = this.trade;
    return { mfe: roundCents(Math.max(this.best, grossPnl)), mae: roundCents(Math.min(this.worst, grossPnl)) };
  }
}
