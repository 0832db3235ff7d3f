import { useMemo, useState } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { isId } from '../../shared/values/checks';
import { usePersistentState } from '../kit/preferences/preferences';
import type { TradeRow } from './table/tradeRow';

function isTradeIdOrNull(value: unknown): value is number | null {
  return value === null || isId(value);
}

export type OpenTrade = {
  trade: StoredTrade | undefined;
  /** What the trader steps through. */
  order: readonly number[];
  open: (id: number | null) => void;
};

/** The trade open on the page, for as long as it is listed. With `restores`, the one that was open last opens again. */
export function useOpenTrade(rows: readonly TradeRow[], restores: boolean): OpenTrade {
  const [storedId, setStoredId] = usePersistentState<number | null>('ui.tradesOpenTrade', null, isTradeIdOrNull);
  const [isChosen, setChosen] = useState(restores);
  const open = (next: number | null) => {
    setChosen(true);
    setStoredId(next);
  };
  return { ...useListed(rows, isChosen ? storedId : null), open };
}

/** The trade that is open from a list, for as long as the list holds it. */
export function useOpenInList(rows: readonly TradeRow[], firstId?: number): OpenTrade {
  const [openId, open] = useState(firstId ?? null);
  return { ...useListed(rows, openId), open };
}

function useListed(rows: readonly TradeRow[], id: number | null): Omit<OpenTrade, 'open'> {
  const order = useMemo(() => rows.map(({ trade }) => trade.id), [rows]);
  const trade = useMemo(() => (id === null ? undefined : rows[order.indexOf(id)]?.trade), [rows, order, id]);
  return { trade, order };
}
