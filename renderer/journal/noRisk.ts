import type { DaySummary } from '../../shared/stats/summarize';
import { tradeCount } from '../../shared/values/format';

/** In place of figures in R when none of the trades has one. */
export const NO_RISK =
  'In R a trade has a result once it has a risk: a stop, or a default risk (Settings → Trading → Risk).';

/** For places without room to say so: R of a part of the trades would be read as the result of all beside it. */
export function wholeR({ trades, withRisk, r }: DaySummary): number | null {
  return withRisk === trades ? r : null;
}

/** Beside a sum in R that stands next to the dollars of all trades: "from 15 trades"; null when it comes from all. */
export function sourceOfR({ trades, withRisk }: Pick<DaySummary, 'trades' | 'withRisk'>): string | null {
  return withRisk === trades ? null : `from ${tradeCount(withRisk)}`;
}
