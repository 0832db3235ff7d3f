/*
 * Cuts a path down to at most two points for each stretch of time, so that its size depends on the
 * number of stretches and not on how many prices were traded.
 */
import type { PnlPathPoint } from '../../../shared/trades/excursions';
import { roundCents } from '../../../shared/values/money';
import type { Stretches } from './priceBars';

type Bucket = { highest: PnlPathPoint; lowest: PnlPathPoint };

/** Thins a path to the highest and the lowest point of each part of the trade's time. */
export class PathBuckets {
  private readonly buckets = new Map<number, Bucket>();

  constructor(private readonly parts: Pick<Stretches, 'from' | 'width'>) {}

  add(highest: PnlPathPoint, lowest: PnlPathPoint): void {
    // The pair is filed by the time of its highest point alone: from 1000 with a width of 10, a
    // time of 1025 falls in part 2.
    const part = Math.floor((highest[0] - this.parts.from) / this.parts.width);
    const bucket = this.buckets.get(part);
    if (!bucket) {
      this.buckets.set(part, { highest, lowest });
      return;
    }
    if (highest[1] > bucket.highest[1]) bucket.highest = highest;
    if (lowest[1] < bucket.lowest[1]) bucket.lowest = lowest;
  }

  points(): PnlPathPoint[] {
    return [...this.buckets.values()].flatMap(({ highest, lowest }) => {
      // Where both are the same point, it is given once.
      if (highest[0] === lowest[0] && highest[1] === lowest[1]) return [rounded(highest)];
      const inOrder = lowest[0] <= highest[0] ? [lowest, highest] : [highest, lowest];
      return inOrder.map(rounded);
    });
  }
}

function rounded([time, pnl]: PnlPathPoint): PnlPathPoint {
  return [time, roundCents(pnl)];
}
