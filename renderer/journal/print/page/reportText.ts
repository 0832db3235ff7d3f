import { entryDay } from '../../../../shared/time/tradingDay';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { formatCurrency, formatDay } from '../../../../shared/values/format';

export const MISSING = '—';

/** A figure in words, or the mark of a missing one. */
export function written(value: number | null | undefined, format: (value: number) => string): string {
  return value === null || value === undefined ? MISSING : format(value);
}

export function money(value: number | null | undefined): string {
  return written(value, formatCurrency);
}

/** What stands under a figure: the remarks that there are. */
export function detailOf(...remarks: (string | null)[]): string {
  return remarks.filter((remark) => remark !== null).join(' · ');
}

/** The first and the last day on which the trades were entered. */
export function dateSpan(trades: readonly StoredTrade[]): string {
  let [first, last] = ['', ''];
  for (const trade of trades) {
    const day = entryDay(trade);
    if (first === '' || day < first) first = day;
    if (day > last) last = day;
  }
  return first === last ? formatDay(first) : `${formatDay(first)} – ${formatDay(last)}`;
}
