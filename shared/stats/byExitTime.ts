import type { StoredTrade } from '../trade';

/** The trades in the order in which their results came; equal exit times keep their given order. */
export function byExitTime(trades: readonly StoredTrade[]): StoredTrade[] {
  return [...trades].sort((a, b) => {
    if (a.exitTime === b.exitTime) return 0;
    return a.exitTime < b.exitTime ? -1 : 1;
  });
}
