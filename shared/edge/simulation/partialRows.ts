import { initialRisk, type RMode } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';
import { grossAt, rOf, splitOf } from './partialExit';

type PartialRow = {
  atR: number;
  /** In R, over all the trades. */
  total: number;
  /** Trades on which the partial exit happened. */
  taken: number;
};

export type PartialTable = {
  /** In R, as traded. */
  none: number;
  rows: PartialRow[];
  /** Those with a risk. */
  trades: number;
};

const PARTIAL_LEVELS = Array.from({ length: 15 }, (_, place) => 0.5 + 0.25 * place);
/** Tried besides the trader's own share. */
export const PARTIAL_SHARES = [0.25, 0.5, 0.75] as const;

/** What taking the share off would have made, for every level. */
export function partialRows(trades: readonly StoredTrade[], share: number, rMode: RMode): PartialTable {
  const rows = PARTIAL_LEVELS.map((atR): PartialRow => ({ atR, total: 0, taken: 0 }));
  let none = 0;
  let measured = 0;
  for (const trade of trades) {
    const risk = initialRisk(trade);
    const r = rOf(trade, risk, rMode);
    if (r === null) continue;
    none += r;
    measured += 1;
    const { commission } = trade;
    const split = splitOf(trade, share, risk);
    const untaken = split ? (rOf({ grossPnl: split.untaken, commission }, risk, rMode) ?? 0) : r;
    for (const row of rows) {
      const grossPnl = split && grossAt(split, row.atR);
      if (grossPnl === null) row.total += untaken;
      else {
        row.total += rOf({ grossPnl, commission }, risk, rMode) ?? 0;
        row.taken += 1;
      }
    }
  }
  for (const row of rows) row.total = roundCents(row.total);
  return { none: roundCents(none), rows, trades: measured };
}
