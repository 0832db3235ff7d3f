import { useEffect, useMemo, useReducer, useRef } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { areRowsInUse, noteRowPress, useWhenLetGo } from './rowsInUse';

type Trades = readonly StoredTrade[];

const held = new Set<readonly number[]>();

/**
 * Says that the trader is at work on these trades: one is open, or they are ticked. What is done to them doesn't take
 * them out of a filtered list before they are let go. Give the same ids as the same array.
 */
export function useInHand(ids: readonly number[]): void {
  const text = useMemo(() => ids.join(), [ids]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same ids in a new array let nothing go, or a list that holds them would be drawn for ever
  useEffect(() => {
    held.add(ids);
    return () => {
      held.delete(ids);
      noteRowPress();
    };
  }, [text]);
}

export function useTradeInHand(id: number): void {
  useInHand(useMemo(() => [id], [id]));
}

/** The trades that pass a filter, with those in hand, or in rows in use, that passed it before they were changed. */
export function useWithInHand(all: Trades, passing: Trades, filter: unknown): Trades;
export function useWithInHand(all: Trades | null, passing: Trades | null, filter: unknown): Trades | null;
export function useWithInHand(all: Trades | null, passing: Trades | null, filter: unknown): Trades | null {
  const [letGo, lookAgain] = useReducer((count: number) => count + 1, 0);
  const before = useRef<{ filter: unknown; listed: Trades | null }>({ filter, listed: null });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was let go leaves the list, though no trade changed
  const listed = useMemo(() => {
    const { filter: filterBefore, listed: listedBefore } = before.current;
    if (!all || !passing || !listedBefore || filter !== filterBefore) return passing;
    return withInHand(all, passing, listedBefore);
  }, [all, passing, filter, letGo]);
  useEffect(() => {
    before.current = { filter, listed };
  });

  useWhenLetGo(listed !== passing, lookAgain);
  return listed;
}

function withInHand(all: Trades, passing: Trades, before: Trades): Trades {
  const inHand = areRowsInUse() ? null : new Set([...held].flat());
  if (inHand?.size === 0) return passing;
  // Of each list only these are looked at: every save of a note brings new ones, which may hold years of trades.
  const inHandOf = (trades: Trades) => trades.filter(({ id }) => !inHand || inHand.has(id)).map(({ id }) => id);
  const still = new Set(inHandOf(passing));
  const gone = inHandOf(before).filter((id) => !still.has(id));
  if (gone.length === 0) return passing;
  const listed = new Set([...passing.map(({ id }) => id), ...gone]);
  return all.filter(({ id }) => listed.has(id));
}
