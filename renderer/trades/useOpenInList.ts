import { useMemo, useState } from 'react';
import type { TradeRow } from './table/tradeRow';
import type { OpenTrade } from './useOpenTrade';

/** The trade that is open from a list, for as long as the list holds it. */
export function useOpenInList(rows: readonly TradeRow[], firstId?: number): OpenTrade {
  const [openId, open] = useState(firstId ?? null);
  const order = useMemo(() => rows.map(({ trade }) => trade.id), [rows]);
  return { trade: rows.find(({ trade }) => trade.id === openId)?.trade, order, open };
}
