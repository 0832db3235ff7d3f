/*
 * Turns price bars into two lines of profit over time: one while contracts are open, and one after
 * the exit, as if the whole trade had been held on. Bars have to come in order of time, since the
 * position only moves forward. Both lines are thinned in buckets, and the result joins them with
 * the exact entry and exit points, which the thinning can't drop.
 */
import { type PnlPath, type PnlPathMarker, type PnlPathPoint, stoppedOut } from '../../../shared/trades/excursions';
import { roundCents } from '../../../shared/values/money';
import { OpenPosition } from './openPosition';
import { PathBuckets } from './pathBuckets';
import type { PriceBar, Stretches } from './priceBars';
import type { TimedTrade } from './timedTrade';

/** Draws a trade's P&L path from the prices traded, up to the end of its tracking. */
export class PnlPathBuilder {
  private readonly position: OpenPosition;
  private readonly open: PathBuckets;
  private readonly held: PathBuckets;
  private hasStopped: boolean;

  constructor(
    private readonly trade: TimedTrade,
    private readonly until: number,
    stretches: Stretches,
  ) {
    this.position = new OpenPosition(trade);
    this.open = new PathBuckets(stretches);
    this.held = new PathBuckets(stretches);
    // A trade that already counts as stopped out at its own exit price gets no line after the
    // exit.
    this.hasStopped = stoppedOut(trade, trade.exitPrice, trade.stopPrice);
  }

  add(bar: PriceBar): void {
    this.position.moveTo(bar.time);
    if (this.position.quantity > 0) this.keep(this.open, bar, (price) => this.position.valueAt(price));
    else if (!this.hasStopped && bar.time > this.trade.exitTime && bar.time <= this.until) this.holdOn(bar);
  }

  private holdOn(bar: PriceBar): void {
    const { direction, stopPrice, grossPnl, exitPrice, quantity, perPoint } = this.trade;
    // Goes on from the final result with the full quantity: 100 made at an exit price of 50, with
    // 2 contracts and 10 per point, becomes 160 at 53.
    const heldValue = (price: number) => grossPnl + (price - exitPrice) * quantity * perPoint;
    // Set before the bar is kept, as its value depends on it; the bar that reaches the stop is the
    // last one held.
    this.hasStopped = stoppedOut(this.trade, direction === 'long' ? bar.low : bar.high, stopPrice);
    // The stop would have been filled at its price, whatever else was traded at that moment.
    this.keep(this.held, bar, (price) => heldValue(this.hasStopped ? (stopPrice ?? price) : price));
  }

  private keep(buckets: PathBuckets, bar: PriceBar, valueAt: (price: number) => number): void {
    const atHigh: PnlPathPoint = [bar.highTime, valueAt(bar.high)];
    const atLow: PnlPathPoint = [bar.lowTime, valueAt(bar.low)];
    // A short trade is worth most at the lowest price.
    if (this.trade.direction === 'long') buckets.add(atHigh, atLow);
    else buckets.add(atLow, atHigh);
  }

  result(): PnlPath {
    const { entryTime, exitTime, grossPnl } = this.trade;
    const markers = markersOf(this.trade);
    const held = this.held.points();
    // Buckets come in no sure order of time, hence the sorting; at equal times the exit's marker
    // stays behind the prices.
    return {
      points: byTime([[entryTime, 0], ...this.open.points(), ...markers.slice(1).map(pointOf)]),
      markers,
      after: held.length === 0 ? [] : byTime([[exitTime, roundCents(grossPnl)], ...held]),
    };
  }
}

function pointOf({ time, pnl }: PnlPathMarker): PnlPathPoint {
  return [time, pnl];
}

function byTime(points: PnlPathPoint[]): PnlPathPoint[] {
  return points.sort(([a], [b]) => a - b);
}

/** One marker at the entry and one at each moment of an exit, with the quantity that left. */
function markersOf(trade: TimedTrade): PnlPathMarker[] {
  const position = new OpenPosition(trade);
  const markers: PnlPathMarker[] = [{ time: trade.entryTime, pnl: 0, kind: 'entry', quantity: trade.quantity }];
  for (const [index, { time, price }] of trade.exits.entries()) {
    const nextTime = trade.exits[index + 1]?.time ?? Number.POSITIVE_INFINITY;
    // Exits at one moment share the marker of the last. With 4 contracts and exits of 1 and 2 at
    // the same time, the first is skipped and the second takes off 3, which leaves a partial exit.
    if (nextTime === time) continue;
    const before = position.quantity;
    position.moveTo(nextTime);
    markers.push({
      time,
      pnl: roundCents(position.valueAt(price)),
      kind: position.quantity > 0 ? 'partial' : 'close',
      quantity: before - position.quantity,
    });
  }
  return markers;
}
