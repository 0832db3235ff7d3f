import { byEntry } from '../shared/trades/entryOrder';
import type { StoredTrade } from '../shared/trades/trade';
import { kestrune } from './client';

/** The trades as the journal had them at a mark: only together do they say what is to be fetched next. */
type Held = { mark: string; trades: StoredTrade[] };

/**
 * Answers the trades as the journal has them now, latest entry first, in a new array: figures are remembered by it.
 * Only what changed since the last answer is fetched, and the other trades stay the same objects.
 */
export const loadTrades = createTradeList();

export function createTradeList(): () => Promise<StoredTrade[]> {
  let held: Promise<Held> = Promise.resolve({ mark: '', trades: [] });
  return async () => {
    // One after the other: a load that overtakes another goes on from what that one brings.
    const before = held;
    const loading = before.then(bringUpToDate);
    held = loading.catch(() => before);
    return (await loading).trades;
  };
}

async function bringUpToDate({ mark: since, trades: before }: Held): Promise<Held> {
  const { mark, ids, trades, more } = await kestrune.listTrades(since);
  const parts = await Promise.all(more.map((part) => kestrune.listMoreTrades(part)));
  const gone = new Set(ids);
  const unchanged = ids === null ? [] : before.filter(({ id }) => !gone.has(id));
  const now = { mark, trades: [...unchanged, ...trades, ...parts.flat()].sort((a, b) => byEntry(b, a)) };
  // Some may have changed while the parts were read.
  return more.length > 0 ? bringUpToDate(now) : now;
}
