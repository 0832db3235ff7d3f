/*
 * Checks the wording of a heatmap day's tip, with and without trades.
 */
import { expect, it } from 'vitest';
import { formatR } from '../../shared/values/format';
import { heatmapTip } from './heatmapTip';

// Rows without a format fall back to currency. There 1250 loses its ".00", while -12.50 keeps its
// cents.
it.each([
  { value: undefined, text: '2024-03-05: No trades' },
  { value: { trades: 3, net: 1250 }, text: '2024-03-05: $1,250 (3 Trades)' },
  { value: { trades: 1, net: -12.5 }, text: '2024-03-05: -$12.50 (1 Trade)' },
  { value: { trades: 2, net: null }, format: formatR, text: '2024-03-05: no R (2 Trades)' },
  { value: { trades: 2, net: 1.5 }, format: formatR, text: '2024-03-05: 1.50R (2 Trades)' },
])('$text', ({ value, format, text }) => expect(heatmapTip('2024-03-05', value, format)).toBe(text));
