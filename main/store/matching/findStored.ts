import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import { pairSameTrades } from './pairSameTrades';
import { removedPlaces } from './removedTrades';
import type { Route } from './sameTrade';
import { readStoredFills, type StoredTradeFill } from './storedFills';

/** What the journal has of a batch, by the place there. */
type StoredTrades = {
  /** Whether the trade was deleted or removed for good, where the journal has its key or remembers its fills. */
  known: ReadonlyMap<number, boolean>;
  /** The trade with the same fills, which came by another route or is the study's own. */
  matches: ReadonlyMap<number, StoredTradeFill>;
};

/** Finds the trades of a batch, which have these keys, in the journal. */
export function findStored(
  journal: Journal,
  batch: readonly ImportedTrade[],
  keys: readonly string[],
  route: Route,
): StoredTrades {
  const known = knownByKey(journal, keys);
  // What a Trades list has brought before uses up none that the study has; the study may tell more of its own.
  const entries = batch
    .map((trade, index) => ({ trade, index }))
    .filter(({ index }) => route === 'study' || !known.has(index));
  const trades = entries.map(({ trade }) => trade);
  // Nor does a trade that one of the list has by its key stand for another of the list.
  const ownKeys = new Set(route === 'study' ? [] : keys);
  const stored = readStoredFills(journal, trades, route).filter(({ tradeKey }) => !ownKeys.has(tradeKey));
  const matches = pairSameTrades(entries, stored, route);
  const others = entries.filter(({ index }) => !known.has(index) && !matches.has(index));
  for (const index of removedPlaces(journal, others, ownKeys, route)) known.set(index, true);
  return { known, matches };
}

function knownByKey(journal: Journal, keys: readonly string[]): Map<number, boolean> {
  const rows = journal
    .prepare<{ keys: string }, [index: number, isDeleted: number]>(
      `SELECT key, 1 FROM json_each(@keys) JOIN removed_trades ON trade_key = value
      UNION ALL SELECT key, deleted_at IS NOT NULL FROM json_each(@keys) JOIN trades ON trade_key = value`,
    )
    .raw()
    .all({ keys: JSON.stringify(keys) });
  return new Map(rows.map(([index, isDeleted]) => [index, isDeleted === 1]));
}
