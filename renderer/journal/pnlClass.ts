export type PnlClass = 'pnl-positive' | 'pnl-negative' | 'pnl-flat';

/** The mark that colours a result by its sign, on every page. */
export function pnlClass(result: number): PnlClass {
  if (result > 0) return 'pnl-positive';
  return result < 0 ? 'pnl-negative' : 'pnl-flat';
}
