import { byEntry } from '../shared/trades/entryOrder';
import type { StoredTrade } from '../shared/trades/trade';
import { kestrune } from './client';

/**
 * Answers the trades as the journal has them now, latest entry first, in a new array: figures are remembered by it.
 * Only what changed since the last answer is fetched, and the other trades stay the same objects.
 */
export const loadTrades = createTradeList();

export function createTradeList(): () => Promise<readonly StoredTrade[]> {
  // The trades as the journal had them at a mark: only together do they say what is to be fetched next.
  let held: { mark: string; trades: readonly StoredTrade[] } = { mark: '', trades: [] };
  let last: Promise<unknown> = Promise.resolve();
  let next: Promise<boolean> | undefined;

  /** One question goes after the other, and whoever comes while one is under way shares the next. */
  function ask(): Promise<boolean> {
    next ??= last.then(bringUpToDate);
    last = next.catch(() => {});
    return next;
  }

  /** Answers whether more may have changed, while a long answer was read in parts. */
  async function bringUpToDate(): Promise<boolean> {
    next = undefined;
    const { mark, ids, trades, more } = await kestrune.listTrades(held.mark);
    const parts = await Promise.all(more.map((part) => kestrune.listMoreTrades(part)));
    const gone = new Set(ids);
    const unchanged = ids === null ? [] : held.trades.filter(({ id }) => !gone.has(id));
    held = { mark, trades: [...unchanged, ...trades, ...parts.flat()].sort((a, b) => byEntry(b, a)) };
    return more.length > 0;
  }

  return async () => {
    while (await ask());
    return held.trades;
  };
}
