/*
 * Gives the running result of the accounts, by trade or by day. The optional `undefined` members
 * let a check of `trade` tell the two kinds of point apart.
 */
import type { PropTrade } from '../../../shared/accounts/accounts';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { propDaily, propTradeSeries } from '../../../shared/prop/propSeries';
import { roundCents } from '../../../shared/values/money';
import type { BalanceBy } from '../../journal/balanceBy';

/** The accounts' result together after a trade, or at the end of a day. */
export type CombinedPoint = { day: string; total: number } & (
  | { trade: PropTrade; pnl?: undefined }
  | { trade?: undefined; pnl: number }
);

export function combinedPoints(reports: readonly PropAccountReport[], by: BalanceBy): CombinedPoint[] {
  if (by === 'trade') return propTradeSeries(reports);
  let total = 0;
  return propDaily(reports).map(({ day, pnl }) => {
    // Rounded at each step, so that binary fractions do not add up over many days: 100.10 and then
    // -40.05 give 60.05.
    total = roundCents(total + pnl);
    return { day, pnl, total };
  });
}
