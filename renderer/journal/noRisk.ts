import type { DaySummary } from '../../shared/stats/summarize';
import { tradeCount } from '../../shared/values/format';

/** In place of figures in R when none of the trades has one. */
export const NO_RISK =
  'In R a trade has a result once it has a risk: a stop, or a default risk (Settings → Trading → Risk).';

/** Beside a sum in R that stands next to the dollars of all trades: "from 15 trades"; null when it comes from all. */
export function sourceOfR({ trades, withRisk }: DaySummary): string | null {
  return withRisk === trades ? null : `from ${tradeCount(withRisk)}`;
}
