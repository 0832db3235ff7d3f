import { useCallback, useContext, useMemo, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { FilterMeaningContext } from '../../journal/filter/filterMeaning';
import { useInHand } from '../../journal/inHand';
import type { TradeRow } from '../table/tradeRow';
import { visibleChecked } from './tickedRows';

const NONE: ReadonlySet<number> = new Set();
const NO_TRADES: readonly StoredTrade[] = [];

export type Ticks = {
  checked: { ids: ReadonlySet<number>; onChange: (ids: ReadonlySet<number>) => void };
  /** The ticked trades that are listed, in the table's order. */
  trades: readonly StoredTrade[];
  clear: () => void;
};

/**
 * The ticks of a table. A ticked trade that leaves the list counts for nothing until it is listed again. Another filter
 * of the page ends all ticks: months later a forgotten one would be changed with the rest.
 */
export function useTicks(rows: readonly TradeRow[]): Ticks {
  const [ids, setIds] = useState(NONE);
  const filter = useContext(FilterMeaningContext);
  const [tickedUnder, setTickedUnder] = useState(filter);
  if (tickedUnder !== filter) {
    setTickedUnder(filter);
    setIds(NONE);
  }
  const trades = useMemo(() => {
    if (ids.size === 0) return NO_TRADES;
    const listed = visibleChecked(
      ids,
      rows.map(({ trade }) => trade.id),
    );
    return rows.filter(({ trade }) => listed.has(trade.id)).map(({ trade }) => trade);
  }, [ids, rows]);
  useInHand(useMemo(() => trades.map(({ id }) => id), [trades]));
  const clear = useCallback(() => setIds(NONE), []);
  return { checked: { ids, onChange: setIds }, trades, clear };
}
