import { ratioOf } from '../../../shared/edge/simulation/planGains';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import { formatNumber, formatPercent, formatRatio } from '../../../shared/values/format';

export const NO_VALUE = '—';

export function percentText(share: number | null): string {
  return share === null ? NO_VALUE : formatPercent(share);
}

/** A share beside its amount; nothing has none. */
export function shareText(share: number | null, of = ''): string {
  return !share ? '' : ` (${formatPercent(share)}${of})`;
}

/** What was made for each dollar of the largest fall. */
export function ratioText(run: SimRun): string {
  const ratio = ratioOf(run);
  return ratio === null ? NO_VALUE : formatRatio(ratio);
}

/** Trades that can't be sized. */
export function leftOutText(count: number): string {
  return count === 1
    ? '1 trade has no risk (no stop or default risk), so it’s left out.'
    : `${formatNumber(count)} trades have no risk (no stop or default risk), so they’re left out.`;
}
