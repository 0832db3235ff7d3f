import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';

/** The order in which results came; equal exit times keep their given order. */
export function byExitTime<T extends Pick<StoredTrade, 'exitTime'>>(trades: readonly T[]): T[] {
  return [...trades].sort((a, b) => compareText(a.exitTime, b.exitTime));
}
