import { roundCents } from '../../../shared/money';
import { OpenPosition } from './openPosition';
import type { TimedTrade } from './timedTrade';

/** Finds the best and the worst open profit of a trade, of the contracts still open at each price. */
export class ExcursionTracker {
  /** The records that came while the position was open. */
  points = 0;
  private best = 0;
  private worst = 0;
  private readonly position: OpenPosition;

  constructor(private readonly trade: TimedTrade) {
    this.position = new OpenPosition(trade);
  }

  get isClosed(): boolean {
    return this.position.quantity <= 0;
  }

  add(time: number, high: number, low: number): void {
    this.position.moveTo(time);
    if (this.isClosed) return;
    this.points += 1;
    const atHigh = this.position.openProfit(high);
    const atLow = this.position.openProfit(low);
    this.best = Math.max(this.best, atHigh, atLow);
    this.worst = Math.min(this.worst, atHigh, atLow);
  }

  /** A fill can be worse or better than any price traded, so the trade's own result counts too. */
  result(): { mfe: number; mae: number } {
    const { grossPnl } = this.trade;
    return { mfe: roundCents(Math.max(this.best, grossPnl)), mae: roundCents(Math.min(this.worst, grossPnl)) };
  }
}
