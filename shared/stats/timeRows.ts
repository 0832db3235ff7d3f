/*
 * Sorts trades into time ranges and makes a table row of each group. Rows keep the order of
 * `ranges`, and a range without trades still gets one, with null rates.
 */
import { inRange } from '../time/inRange';
import { sessionMinute } from '../time/sessionMinute';
import type { SessionTime } from '../time/sessionTimes';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { type ResultRow, resultRow } from './resultRow';
import type { ValueFunction } from './valueFunction';

export type TimeRow = ResultRow & {
  range: SessionTime;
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
  const minuteOf = sessionMinute(ranges);
  for (const trade of trades) {
    const minute = minuteOf(trade);
    let isInside = false;
    // The loop goes on after a match, since ranges may overlap. The rows can therefore hold more
    // trades in sum than the list has.
    for (const { range, inside } of groups) {
      if (!inRange(minute, range)) continue;
      inside.push(trade);
      isInside = true;
    }
    if (!isInside) outside.push(trade);
  }
  const rows = groups.map(({ range, inside }) => ({ range, ...resultRow(inside, value) }));
  // Trades outside all ranges are dropped unless `withOther` asks for them.
  if (!withOther || outside.length === 0) return rows;
  // The times 0 to 0 are no real range; `other` tells this row from the rest.
  const range = { label: 'Other times', from: 0, to: 0 };
  return [...rows, { range, ...resultRow(outside, value), other: true }];
}
