import { roundCents } from '../../values/money';
import { type RunInput, runRules, type SimParams } from './runRules';

export type DayRuleKind = 'loss' | 'profit';

export type DayRuleRow = {
  /** In R; null for the row without a limit. */
  limit: number | null;
  /** In R. */
  total: number;
  trades: number;
  /** Days on which the limit left out a trade at least. */
  stoppedDays: number;
};

/** The row without a limit first. */
export type DayRules = { rows: DayRuleRow[]; best: DayRuleRow | null };

const HIGHEST_LIMIT = 20;
const NOISE = 1e-9;

/** What stopping for the day would have made, for every limit that some day reached. */
export function dayRuleRows(trades: RunInput, kind: DayRuleKind): DayRules {
  const rows = [null, ...limitsUpTo(reachOf(trades, kind))].map((limit) => rowOf(trades, kind, limit));
  return { rows, best: bestOf(rows) };
}

/** How far any day went down, or up, at its furthest, with its results in the order in which they came in. */
function reachOf({ days, rs, ended }: RunInput, kind: DayRuleKind): number {
  const sign = kind === 'loss' ? -1 : 1;
  let reach = 0;
  let sum = 0;
  let today = Number.NaN;
  for (const place of ended) {
    const day = days[place] ?? 0;
    const r = rs[place] ?? 0;
    sum = day === today ? sum + r : r;
    today = day;
    reach = Math.max(reach, sign * sum);
  }
  return roundCents(reach);
}

function limitsUpTo(reach: number): number[] {
  const top = Math.min(HIGHEST_LIMIT, Math.ceil(reach * 2) / 2);
  const step = top > 10 ? 1 : 0.5;
  return Array.from({ length: Math.floor(top / step + NOISE) }, (_, place) => (place + 1) * step);
}

function rowOf(input: RunInput, kind: DayRuleKind, limit: number | null): DayRuleRow {
  const params: SimParams = {
    startBalance: 0,
    sizing: { mode: 'actual' },
    maxTradesPerDay: null,
    dailyLossLimit: null,
    dailyProfitTarget: null,
    dailyLossLimitR: kind === 'loss' ? limit : null,
    dailyProfitTargetR: kind === 'profit' ? limit : null,
  };
  // R in place of money, as the trader counts it.
  const { net, taken, cutDays } = runRules({ ...input, results: input.rs }, params);
  return { limit, total: net, trades: taken, stoppedDays: cutDays };
}

/** Of equal totals the row without a limit when it is first, and else the loosest limit. */
function bestOf(rows: readonly DayRuleRow[]): DayRuleRow | null {
  return rows.reduce<DayRuleRow | null>((best, row) => {
    if (!best || row.total > best.total + NOISE) return row;
    const isLooser = best.limit !== null && Math.abs(row.total - best.total) <= NOISE;
    return isLooser ? row : best;
  }, null);
}
