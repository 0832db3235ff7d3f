import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import type { KnownTrade, Route } from './comparedTrades';
import { findOnOtherClock } from './otherClock';
import { pairsOf } from './pairsOf';
import { pairUp } from './pairUp';
import { tradesAround, tradesWithKeys } from './storedFills';
import { freeKey, tradeKey } from './tradeKey';

/** What the journal has of a batch, by the place there. */
export type FoundTrades = {
  /** Deleted ones and those removed for good among them. */
  stored: Map<number, KnownTrade>;
  /** The places of those that the batch tells at another hour. */
  retimed: ReadonlySet<number>;
  /** The key of each trade: a new one has the next that is free. */
  keys: string[];
};

/** Finds the trades of a batch in the journal. */
export function findStored(journal: Journal, trades: readonly ImportedTrade[], route: Route): FoundTrades {
  const batch = trades.map((trade, index) => ({ index, trade, key: tradeKey(trade), route }));
  const stored = new Map<number, KnownTrade>();
  const used = new Set<number>();
  const left = () => batch.filter(({ index }) => !stored.has(index));
  const isFree = ({ id }: KnownTrade) => !used.has(id);
  const take = (known: KnownTrade, index: number) => {
    stored.set(index, known);
    used.add(known.id);
  };

  const withKey = tradesWithKeys(journal, batch);
  // Most of a list has come before: what has the same key and the same exit is taken at once.
  const byKey = new Map<string, KnownTrade>();
  for (const known of withKey) if (known.key !== null) byKey.set(known.tradeKey, known);
  for (const { index, key, trade } of batch) {
    const known = byKey.get(key);
    if (known?.exitPrice === trade.exitPrice && isFree(known)) take(known, index);
  }
  const pairs = pairsOf(left(), [...withKey, ...tradesAround(journal, left())].filter(isFree));
  pairUp(pairs.filter((pair) => pair.isSameExitTime)).forEach(take);
  // What another journal's export tells of a trade goes only to one of the same moment.
  const retimed = route === 'export' ? new Map<number, KnownTrade>() : findOnOtherClock(journal, left(), isFree);
  retimed.forEach(take);
  // Another journal may not know the last exit.
  pairUp(pairs.filter((pair) => !stored.has(pair.index) && isFree(pair.stored))).forEach(take);

  const taken = new Set(withKey.map((known) => known.tradeKey));
  const keys = batch.map(({ index, key }) => {
    const known = stored.get(index);
    return known?.key === key ? known.tradeKey : freeKey(key, taken);
  });
  return { stored, retimed: new Set(retimed.keys()), keys };
}
