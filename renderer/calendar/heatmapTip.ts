import type { DayValue } from '../../shared/stats/yearDays';
import { formatCurrency, plural } from '../../shared/values/format';

/** What a day of the heatmap says of itself. */
export function heatmapTip(day: string, value: DayValue | undefined, format = formatCurrency): string {
  if (!value) return `${day}: No trades`;
  const amount = value.net === null ? 'no R' : format(value.net).replace(/\.00$/, '');
  return `${day}: ${amount} (${plural(value.trades, 'Trade')})`;
}
