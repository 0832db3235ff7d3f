import { createContext, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type { TradeRow } from './tradeRow';

/** Asks the table around to keep its rows where they are, and no longer. */
export const HoldOrderContext = createContext<(hold: boolean) => void>(() => {});

/** Keeps every row of the table in its place while the calling component is drawn, such as the menu of a cell. */
export function useHoldOrder(): void {
  const hold = useContext(HoldOrderContext);
  useEffect(() => {
    hold(true);
    return () => hold(false);
  }, [hold]);
}

/** The rows as sorted, or in the order from before while something in the table needs them to stand still. */
export function useHeldOrder(sorted: readonly TradeRow[]) {
  const [isHeld, hold] = useState(false);
  const before = useRef(sorted);
  const rows = useMemo(() => (isHeld ? inOrderOf(before.current, sorted) : sorted), [isHeld, sorted]);
  useEffect(() => {
    before.current = rows;
  });
  return { rows, hold };
}

function inOrderOf(before: readonly TradeRow[], rows: readonly TradeRow[]): TradeRow[] {
  const byId = new Map(rows.map((row) => [row.trade.id, row]));
  return before.flatMap(({ trade }) => byId.get(trade.id) ?? []);
}
