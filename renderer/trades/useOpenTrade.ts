import { useEffect, useMemo, useRef, useState } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { isId } from '../../shared/values/checks';
import { usePersistentState } from '../kit/preferences/preferences';
import type { TradeRow } from './table/tradeRow';

function isTradeIdOrNull(value: unknown): value is number | null {
  return value === null || isId(value);
}

type OpenTradeInputs = {
  rows: readonly TradeRow[];
  allTrades: readonly StoredTrade[] | null;
  /** What narrows the list: the same objects for as long as the trader leaves it alone. */
  filters: readonly unknown[];
  /** Whether the trade that was open last opens with the page. */
  restores: boolean;
};

export type OpenTrade = {
  trade: StoredTrade | undefined;
  /** What the trader steps through. */
  order: readonly number[];
  open: (id: number | null) => void;
};

/**
 * The trade open on the page. One that leaves the list by its own change, such as a deleted word of its note, stays open
 * at its old place, or the panel would close under the fingers that type in it.
 */
export function useOpenTrade({ rows, allTrades, filters, restores }: OpenTradeInputs): OpenTrade {
  const [storedId, setStoredId] = usePersistentState<number | null>('ui.tradesOpenTrade', null, isTradeIdOrNull);
  const [isChosen, setChosen] = useState(restores);
  const id = isChosen ? storedId : null;

  const ids = useMemo(() => rows.map(({ trade }) => trade.id), [rows]);
  const place = useMemo(() => (id === null ? -1 : ids.indexOf(id)), [ids, id]);
  const lastSeen = useRef({ id, place, filters });
  useEffect(() => {
    if (place >= 0) lastSeen.current = { id, place, filters };
  });

  const seen = lastSeen.current;
  const isHeld = place < 0 && seen.place >= 0 && seen.id === id && filters.every((one, i) => one === seen.filters[i]);
  const held = isHeld ? allTrades?.find((trade) => trade.id === id) : undefined;
  return {
    trade: held ?? rows[place]?.trade,
    order: held ? ids.toSpliced(seen.place, 0, held.id) : ids,
    open(next) {
      setChosen(true);
      setStoredId(next);
    },
  };
}
