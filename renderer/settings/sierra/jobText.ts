import type { ExcursionJob } from '../../../shared/trades/excursions';
import { formatNumber, tradeCount } from '../../../shared/values/format';

/** How far measuring the trades has come, or what came of it; empty when there was none since the program started. */
export function jobText({ running, done, total, found, missing }: ExcursionJob): string {
  if (running) return `Reading price data… ${formatNumber(done)} of ${tradeCount(total)}.`;
  if (total === 0) return '';
  const without =
    missing > 0 ? ` ${tradeCount(missing)} without price data (no file for the contract or the time).` : '';
  return `Done: ${tradeCount(found)} got MFE / MAE from price data.${without}`;
}
