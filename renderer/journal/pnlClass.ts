import { shownSign } from '../../shared/values/money';

export type PnlClass = 'pnl-positive' | 'pnl-negative' | 'pnl-flat';

/** The mark that colours a result by its sign, on every page. */
export function pnlClass(result: number): PnlClass {
  const sign = shownSign(result);
  if (sign === 0) return 'pnl-flat';
  return sign > 0 ? 'pnl-positive' : 'pnl-negative';
}
