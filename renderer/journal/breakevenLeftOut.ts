import { sumsOf } from '../../shared/stats/resultFigures';
import type { StoredTrade } from '../../shared/trades/trade';
import { plural } from '../../shared/values/format';
import { roundCents } from '../../shared/values/money';
import type { PageResultUnit } from './resultUnit';

/**
 * Why a result of winners and losers differs from the sum of all trades, as the trades table shows it; null when it
 * doesn't.
 */
export function breakevenLeftOut(
  trades: readonly StoredTrade[],
  { counted, value, format }: Pick<PageResultUnit, 'counted' | 'value' | 'format'>,
): string | null {
  const { counts, sums } = sumsOf(counted(trades), value);
  const sum = roundCents(sums.breakeven);
  return sum === 0 ? null : `Without ${plural(counts.breakeven, 'break-even trade')} (${format(sum)})`;
}
