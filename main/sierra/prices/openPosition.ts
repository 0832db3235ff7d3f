import type { TimedTrade } from './timedTrade';

/** What is left of a trade as time goes on, and the profit already taken. */
export class OpenPosition {
  quantity: number;
  realised = 0;
  private exitsTaken = 0;
  private nextExitTime: number;

  constructor(private readonly trade: TimedTrade) {
    this.quantity = trade.quantity;
    this.nextExitTime = trade.exits[0]?.time ?? Number.POSITIVE_INFINITY;
  }

  /** Takes off the exits before the moment; one at that very moment still counts as open. */
  moveTo(time: number): void {
    while (this.nextExitTime < time) this.takeNext();
  }

  /** The trade's result at a price: what was taken and what the rest would bring. */
  valueAt(price: number): number {
    return this.realised + this.openProfit(price);
  }

  openProfit(price: number): number {
    return (price - this.trade.entryPrice) * this.quantity * this.trade.perPoint;
  }

  private takeNext(): void {
    const { exits, entryPrice, perPoint } = this.trade;
    const exit = exits[this.exitsTaken];
    if (exit) {
      this.realised += (exit.price - entryPrice) * exit.quantity * perPoint;
      this.quantity -= exit.quantity;
    }
    this.exitsTaken += 1;
    this.nextExitTime = exits[this.exitsTaken]?.time ?? Number.POSITIVE_INFINITY;
  }
}
