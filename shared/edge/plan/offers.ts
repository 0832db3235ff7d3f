import type { DayRuleRow, DayRules } from '../simulation/dayRuleRows';
import type { PartialExit } from '../simulation/partialExit';
import { PARTIAL_SHARES, type PartialTable } from '../simulation/partialRows';
import type { StopAfter, StopAfterRow } from '../stopAfterRows';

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

/** The shares of the position to try, the trader's own among them. */
export function partialShares(own: number): number[] {
  return [...new Set([own, ...PARTIAL_SHARES])].sort((a, b) => a - b);
}

export type PayingPartial = PartialExit & {
  /** In R, with it and without. */
  total: number;
  none: number;
};

/** The partial exit that paid more than the trades as they were; of equal ones the trader's own share. */
export function payingPartial(
  tried: readonly { share: number; table: PartialTable }[],
  ownShare: number,
): PayingPartial | null {
  let picked: PayingPartial | null = null;
  for (const { share, table } of tried) {
    const { best, none } = table;
    if (!best || best.total <= none + NOISE) continue;
    const gain = picked ? best.total - picked.total : Number.POSITIVE_INFINITY;
    const isOwn = share === ownShare && Math.abs(gain) <= NOISE;
    if (gain > NOISE || isOwn) picked = { share, atR: best.atR, total: best.total, none };
  }
  return picked;
}
