import type { PnlPathPoint } from '../../../shared/excursions';
import { roundCents } from '../../../shared/money';

type Bucket = { highTime: number; high: number; lowTime: number; low: number };

/** Thins a path to the highest and the lowest value of each stretch of time. */
export class PathBuckets {
  private readonly buckets = new Map<number, Bucket>();
  private current: Bucket | undefined;
  private currentIndex = -1;

  constructor(
    private readonly from: number,
    private readonly width: number,
  ) {}

  add(time: number, high: number, low: number): void {
    const index = Math.floor((time - this.from) / this.width);
    if (index !== this.currentIndex) {
      this.currentIndex = index;
      this.current = this.buckets.get(index);
    }
    const bucket = this.current;
    if (!bucket) {
      this.current = { highTime: time, high, lowTime: time, low };
      this.buckets.set(index, this.current);
      return;
    }
    if (high > bucket.high) {
      bucket.high = high;
      bucket.highTime = time;
    }
    if (low < bucket.low) {
      bucket.low = low;
      bucket.lowTime = time;
    }
  }

  points(): PnlPathPoint[] {
    return [...this.buckets.values()].flatMap(({ highTime, high, lowTime, low }) => {
      const highest: PnlPathPoint = [highTime, roundCents(high)];
      const lowest: PnlPathPoint = [lowTime, roundCents(low)];
      if (highTime === lowTime && high === low) return [highest];
      return lowTime <= highTime ? [lowest, highest] : [highest, lowest];
    });
  }
}
