import { sumAmounts } from '../../shared/stats/average';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatNumber, tradeCount } from '../../shared/values/format';
import type { PageResultUnit } from './resultUnit';

/** How many of the trades were made with practice money, and what they add to the result; null when none were. */
export function simulatedNote(
  trades: readonly StoredTrade[],
  { counted, value, format }: Pick<PageResultUnit, 'counted' | 'value' | 'format'>,
): string | null {
  const simulated = trades.filter(({ isSim }) => isSim);
  if (simulated.length === 0) return null;
  const results = counted(simulated).map(value);
  const made = results.length === 0 ? '' : ` (${format(sumAmounts(results))})`;
  return `${formatNumber(simulated.length)} of ${tradeCount(trades.length)} simulated${made}`;
}
