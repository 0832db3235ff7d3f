import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { valueOf as readingOf } from '../trades/tradeValues';
import { type ResultRow, resultRow } from './resultRow';
import type { ValueFunction } from './valueFunction';
import { valueRanges } from './valueRanges';

/** The trades of a range, under its bounds: a single one where the range holds one value alone. */
type ValueRangeRow = ResultRow & { bounds: readonly number[] };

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
  return valueRanges(measured, ({ reading }) => reading, target).map(({ bounds, items }) => ({
    bounds,
    ...resultRow(
      items.map(({ trade }) => trade),
      value,
    ),
  }));
}
