import type { StoredTrade } from '../trades/trade';

/** The order in which results came; equal exit times keep their given order. */
export function byExitTime<T extends Pick<StoredTrade, 'exitTime'>>(trades: readonly T[]): T[] {
  return [...trades].sort((a, b) => {
    if (a.exitTime < b.exitTime) return -1;
    return a.exitTime > b.exitTime ? 1 : 0;
  });
}
