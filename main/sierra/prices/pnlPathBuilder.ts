import { type PnlPath, type PnlPathMarker, type PnlPathPoint, stoppedOut } from '../../../shared/excursions';
import { roundCents } from '../../../shared/money';
import { OpenPosition } from './openPosition';
import { PathBuckets } from './pathBuckets';
import type { TimedTrade } from './timedTrade';

const BUCKETS = 600;

/** Draws a trade's P&L path from the prices traded, up to the end of its time after the exit. */
export class PnlPathBuilder {
  private readonly position: OpenPosition;
  private readonly open: PathBuckets;
  private readonly held: PathBuckets;
  private hasStopped: boolean;

  constructor(
    private readonly trade: TimedTrade,
    private readonly until: number,
  ) {
    const { entryTime, exitTime } = trade;
    const width = Math.max(1, (Math.max(exitTime + 1, until) - entryTime) / BUCKETS);
    this.position = new OpenPosition(trade);
    this.open = new PathBuckets(entryTime, width);
    this.held = new PathBuckets(entryTime, width);
    this.hasStopped = stoppedOut(trade, trade.exitPrice, trade.stopPrice);
  }

  add(time: number, high: number, low: number): void {
    const { position } = this;
    position.moveTo(time);
    if (position.quantity > 0) keep(this.open, time, position.valueAt(high), position.valueAt(low));
    else if (!this.hasStopped && time > this.trade.exitTime && time <= this.until) this.holdOn(time, high, low);
  }

  private holdOn(time: number, high: number, low: number): void {
    const { trade } = this;
    if (trade.stopPrice !== null && stoppedOut(trade, trade.direction === 'long' ? low : high, trade.stopPrice)) {
      this.hasStopped = true;
      const value = this.heldValue(trade.stopPrice);
      this.held.add(time, value, value);
    } else {
      keep(this.held, time, this.heldValue(high), this.heldValue(low));
    }
  }

  private heldValue(price: number): number {
    const { grossPnl, exitPrice, quantity, perPoint } = this.trade;
    return grossPnl + (price - exitPrice) * quantity * perPoint;
  }

  result(): PnlPath {
    const { entryTime, exitTime, grossPnl } = this.trade;
    const markers = markersOf(this.trade);
    const held = this.held.points();
    return {
      points: byTime([[entryTime, 0], ...this.open.points(), ...markers.slice(1).map(pointOf)]),
      markers,
      after: held.length === 0 ? [] : byTime([[exitTime, roundCents(grossPnl)], ...held]),
    };
  }
}

function keep(buckets: PathBuckets, time: number, atHigh: number, atLow: number): void {
  // A short trade is worth most at the lowest price.
  if (atHigh >= atLow) buckets.add(time, atHigh, atLow);
  else buckets.add(time, atLow, atHigh);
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
