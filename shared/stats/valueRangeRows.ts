import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { valueOf as readingOf } from '../trades/tradeValues';
import { distributionOf } from './distributionOf';
import { type ResultRow, resultRow } from './resultRow';
import type { ValueFunction } from './valueFunction';

/** The trades whose value lies from `from` up to, but not at, `to`. */
type ValueRangeRow = ResultRow & { from: number; to: number };

/** Results by about `target` ranges of a value; trades without it are left out. */
export function valueRangeRows(
  trades: readonly StoredTrade[],
  name: string,
  target: number,
  value: ValueFunction = netPnl,
): ValueRangeRow[] {
  const measured = trades.flatMap((trade) => {
    const reading = readingOf(trade, name);
    return reading === undefined ? [] : [{ trade, reading }];
  });
  return distributionOf(measured, ({ reading }) => reading, target).map(({ from, to, items }) => ({
    from,
    to,
    ...resultRow(
      items.map(({ trade }) => trade),
      value,
    ),
  }));
}
