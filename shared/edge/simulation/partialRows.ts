import { initialRisk, type RMode } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';
import { partialOutcome } from './partialExit';

export type PartialRow = {
  atR: number;
  /** In R, over all the trades. */
  total: number;
  /** Trades on which the partial exit happened. */
  taken: number;
};

export type PartialTable = {
  /** In R, without partial exits. */
  none: number;
  rows: PartialRow[];
  best: PartialRow | null;
  /** Those with a risk. */
  trades: number;
};

export const PARTIAL_LEVELS = Array.from({ length: 15 }, (_, place) => 0.5 + 0.25 * place);
/** Tried besides the trader's own share. */
export const PARTIAL_SHARES = [0.25, 0.5, 0.75] as const;

const NOISE = 1e-9;

/** What taking the share off would have made, for every level. */
export function partialRows(trades: readonly StoredTrade[], share: number, rMode: RMode): PartialTable {
  const risked = trades.flatMap((trade) => {
    const risk = initialRisk(trade);
    return risk !== null && risk > 0 ? [{ trade, risk }] : [];
  });
  const rowAt = (atR: number | null): PartialRow => {
    const partial = atR === null ? null : { share, atR };
    let total = 0;
    let taken = 0;
    for (const { trade, risk } of risked) {
      const outcome = partialOutcome(trade, risk, partial, rMode);
      total += outcome.r ?? 0;
      if (outcome.taken) taken += 1;
    }
    return { atR: atR ?? 0, total: roundCents(total), taken };
  };
  const rows = PARTIAL_LEVELS.map(rowAt);
  return { none: rowAt(null).total, rows, best: bestOf(rows), trades: risked.length };
}

/** Of equal totals the highest level. */
function bestOf(rows: readonly PartialRow[]): PartialRow | null {
  return rows.reduce<PartialRow | null>((best, row) => (best && row.total < best.total - NOISE ? best : row), null);
}
