import { useEffect, useMemo, useReducer, useRef } from 'react';
import { areRowsInUse, useWhenLetGo } from '../../journal/rowsInUse';
import type { TradeRow } from './tradeRow';

/** The rows as sorted, or in the order from before while rows are in use. */
export function useHeldOrder(sorted: readonly TradeRow[]): readonly TradeRow[] {
  const [letGo, lookAgain] = useReducer((count: number) => count + 1, 0);
  const before = useRef(sorted);
  // biome-ignore lint/correctness/useExhaustiveDependencies: rows that were let go take their places, though none changed
  const rows = useMemo(() => (areRowsInUse() ? inOrderOf(before.current, sorted) : sorted), [sorted, letGo]);
  useEffect(() => {
    before.current = rows;
  });
  useWhenLetGo(rows !== sorted, lookAgain, rows.length < sorted.length);
  return rows;
}

function inOrderOf(before: readonly TradeRow[], rows: readonly TradeRow[]): TradeRow[] {
  const byId = new Map(rows.map((row) => [row.trade.id, row]));
  return before.flatMap(({ trade }) => byId.get(trade.id) ?? []);
}
