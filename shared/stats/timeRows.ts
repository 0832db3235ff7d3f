import { entryMinute } from '../time/entryTime';
import type { SessionTime } from '../time/sessionTimes';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { inRange } from '../values/inRange';
import { performanceStats } from './performanceStats';
import type { ValueFunction } from './valueFunction';

export type TimeRow = {
  range: SessionTime;
  trades: StoredTrade[];
  winRate: number | null;
  breakevenRate: number | null;
  average: number | null;
  total: number;
  profitFactor: number | null;
  /** The row of the trades outside all ranges. */
  other?: boolean;
};

/** One row for each range; a trade inside two ranges counts in both. */
export function timeRows(
  trades: readonly StoredTrade[],
  ranges: readonly SessionTime[],
  value: ValueFunction = netPnl,
  withOther = false,
): TimeRow[] {
  const groups = ranges.map((range) => ({ range, inside: [] as StoredTrade[] }));
  const outside: StoredTrade[] = [];
  for (const trade of trades) {
    const minute = entryMinute(trade);
    let isInside = false;
    for (const { range, inside } of groups) {
      if (!inRange(minute, range)) continue;
      inside.push(trade);
      isInside = true;
    }
    if (!isInside) outside.push(trade);
  }
  const rows = groups.map(({ range, inside }) => statsRow(range, inside, value));
  if (!withOther || outside.length === 0) return rows;
  return [...rows, { ...statsRow({ label: 'Other times', from: 0, to: 0 }, outside, value), other: true }];
}

export function statsRow(range: SessionTime, inside: StoredTrade[], value: ValueFunction): TimeRow {
  const stats = performanceStats(inside, value);
  return {
    range,
    trades: inside,
    winRate: stats.winRate,
    breakevenRate: inside.length === 0 ? null : stats.breakeven / inside.length,
    average: stats.expectancy,
    total: stats.netPnl,
    profitFactor: stats.profitFactor,
  };
}
