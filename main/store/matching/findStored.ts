/*
 * When are two records the same trade? What comes in is looked for in this order. Each trade of the journal, deleted or
 * not, and each memory of one removed for good stands for one of a batch only: the one that is most like it.
 *
 * 1. By its key: account, contract, side, time, size and price of the entry, and the study's id of its first fill. Alike
 *    trades of one batch are numbered. In a simulation another result makes another trade, of another replay of the day.
 * 2. By its fills: the same account, market, side, size and entry price within a second. So a list, the companion study
 *    and another journal's export find what one of the others brought, and
 *    - the study finds its own, by the number of the order, or by that of the execution where it was no simulation. Where
 *      it knows the fill, the time may be any;
 *    - a list finds its own where it tells the time with more or fewer digits than before, and the same result;
 *    - another journal's average may be rounded by half a tick, and its size too small where it lacks some of the exits:
 *      then the result tells. In a simulation the exit has to be the same, whoever tells it.
 * 3. By the clock, a list alone: most of what it still misses is in the journal at other hours, all by the same distance.
 *    Unless the list is an old one, those trades take its times and keys.
 *
 * A trade that was corrected by hand is compared as it came in, too.
 */

import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import { pairSameTrades } from './pairSameTrades';
import { removedPlaces } from './removedTrades';
import { findRetimed, type RetimedTrade } from './retimedTrades';
import type { Route } from './sameTrade';
import { readStoredFills, type StoredTradeFill } from './storedFills';

/** What the journal has of a trade; one that was removed for good has the id of no trade. */
type KnownTrade = { id: number; deleted: boolean; commission: number };

/** What the journal has of a batch, by the place there. */
type StoredTrades = {
  /** The trade that has the key or is told at another hour now, or the memory of a removed one. */
  known: ReadonlyMap<number, KnownTrade>;
  /** The trade with the same fills, which came by another route or is the study's own. */
  matches: ReadonlyMap<number, StoredTradeFill>;
  /** Those of the known ones that a list tells at another hour. */
  retimed: ReadonlyMap<number, RetimedTrade>;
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
  for (const index of removedPlaces(journal, others, ownKeys, route)) known.set(index, REMOVED);
  const unknown = others.filter(({ index }) => !known.has(index));
  const retimed = route === 'list' ? findRetimed(journal, unknown, ownKeys) : new Map<number, RetimedTrade>();
  for (const [index, trade] of retimed) known.set(index, trade);
  return { known, matches, retimed };
}

const REMOVED: KnownTrade = { id: 0, deleted: true, commission: 0 };

function knownByKey(journal: Journal, keys: readonly string[]): Map<number, KnownTrade> {
  const rows = journal
    .prepare<{ keys: string }, [index: number, id: number, isDeleted: number, commission: number]>(
      `SELECT key, COALESCE(trades.id, 0), trades.id IS NULL OR deleted_at IS NOT NULL, COALESCE(commission, 0)
      FROM json_each(@keys)
      LEFT JOIN trades ON trades.trade_key = value LEFT JOIN removed_trades ON removed_trades.trade_key = value
      WHERE trades.id IS NOT NULL OR removed_at IS NOT NULL`,
    )
    .raw()
    .all({ keys: JSON.stringify(keys) });
  return new Map(
    rows.map(([index, id, isDeleted, commission]) => [index, { id, deleted: isDeleted === 1, commission }]),
  );
}
