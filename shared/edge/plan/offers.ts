import type { ValueFunction } from '../../stats/valueFunction';
import type { DayRuleRow, DayRules } from '../simulation/dayRuleRows';
import type { PartialExit } from '../simulation/partialExit';
import { PARTIAL_SHARES, type PartialTable } from '../simulation/partialRows';
import { type OrderedTrades, simulateOrdered } from '../simulation/simulate';
import type { StopAfter, StopAfterRow } from '../stopAfterRows';
import { surelyLost } from '../sureness';
import { NO_RULES, simParamsOf } from './tradingPlan';

// Totals are rounded; a smaller difference is none.
const NOISE = 1e-9;

/** The trades-a-day limit that paid more than taking every trade. */
export function payingLimit({ rows, best }: StopAfter): StopAfterRow | null {
  const all = rows.at(-1);
  return all && best && best.limit < all.limit && best.total > all.total + NOISE ? best : null;
}

/** The day rule that paid more than trading on. */
export function payingDayRule({ best }: DayRules): (DayRuleRow & { limit: number }) | null {
  return best && best.limit !== null ? { ...best, limit: best.limit } : null;
}

type DayLimit = 'maxTradesPerDay' | 'dailyLossLimitR' | 'dailyProfitTargetR';

/** The day limit that paid, if the trades that it left out surely lost; null otherwise. */
export function sureLimit(
  rule: DayLimit,
  pays: { limit: number } | null,
  trades: OrderedTrades,
  value: ValueFunction,
  minTrades: number,
): number | null {
  if (!pays) return null;
  const { left } = simulateOrdered(trades, simParamsOf({ ...NO_RULES, [rule]: pays.limit }, 0));
  const results = left.map(({ trade }) => value(trade));
  return surelyLost(results, minTrades) ? pays.limit : null;
}

/** The shares of the position to try, the trader's own among them. */
export function partialShares(own: number): number[] {
  return [...new Set([own, ...PARTIAL_SHARES])].sort((a, b) => a - b);
}

export type PayingPartial = PartialExit & {
  /** In R, with it and without. */
  total: number;
  none: number;
};

/**
 * The partial exit that paid more than the trades as they were, of those that enough trades took. Of equal ones it's the
 * trader's own share, and the highest level.
 */
export function payingPartial(
  tried: readonly { share: number; table: PartialTable }[],
  ownShare: number,
  minTaken = 1,
): PayingPartial | null {
  const paying = tried.flatMap(({ share, table: { rows, none } }) =>
    rows
      .filter(({ taken, total }) => taken >= minTaken && total > none + NOISE)
      .map(({ atR, total }): PayingPartial => ({ share, atR, total, none })),
  );
  return paying.reduce<PayingPartial | null>((picked, next) => {
    const gain = picked ? next.total - picked.total : Number.POSITIVE_INFINITY;
    const isPreferred = next.share === ownShare || next.share === picked?.share;
    return gain > NOISE || (gain >= -NOISE && isPreferred) ? next : picked;
  }, null);
}
