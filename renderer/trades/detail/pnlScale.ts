import { findContract } from '../../../shared/trades/contracts';
import { initialRisk } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatCurrencyWhole, formatNumber, formatR } from '../../../shared/values/format';
import type { SegmentedOption } from '../../kit/choices/Segmented';

export type PnlScale = 'dollars' | 'r' | 'ticks';

export const UNITS: readonly (SegmentedOption<PnlScale> & { title: string })[] = [
  { value: 'dollars', label: '$', title: 'Dollars' },
  { value: 'r', label: 'R', title: 'Multiples of initial risk' },
  { value: 'ticks', label: 'T', title: 'Ticks per contract' },
];

/** What one unit of the scale is worth in dollars; null when the trade can't be read in it. */
export function unitWorth(trade: StoredTrade, scale: PnlScale): number | null {
  if (scale === 'dollars') return 1;
  if (scale === 'r') return initialRisk(trade) || null;
  return (findContract(trade.symbol)?.tickValue ?? 0) * trade.quantity || null;
}

const TEXTS: Readonly<Record<PnlScale, (value: number) => string>> = {
  dollars: formatCurrency,
  r: formatR,
  // Without the sign that rounding leaves on a zero.
  ticks: (value) => `${formatNumber(Math.round(value * 10) / 10 + 0)} t`,
};

/** Writes a value that stands in the scale. */
export function scaleText(scale: PnlScale): (value: number) => string {
  return TEXTS[scale];
}

/** The same for an axis, where whole dollars go without cents. */
export function axisText(scale: PnlScale): (value: number) => string {
  return scale === 'dollars'
    ? (value) => (Number.isInteger(value) ? formatCurrencyWhole(value) : formatCurrency(value))
    : TEXTS[scale];
}
