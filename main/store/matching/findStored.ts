import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import type { Incoming, KnownTrade, Route } from './comparedTrades';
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
  const take = (found: ReadonlyMap<number, KnownTrade>) => {
    for (const [index, known] of found) {
      stored.set(index, known);
      used.add(known.id);
    }
  };

  const withKey = tradesWithKeys(journal, batch);
  take(findUnchanged(batch, withKey));
  const pairs = pairsOf(left(), [...withKey, ...tradesAround(journal, left())].filter(isFree));
  take(pairUp(pairs.filter((pair) => pair.isSameExitTime)));
  // What another journal's export tells of a trade goes only to one of the same moment.
  const retimed = route === 'export' ? new Map<number, KnownTrade>() : findOnOtherClock(journal, left(), isFree);
  take(retimed);
  // Another journal may not know the last exit.
  take(pairUp(pairs.filter((pair) => !stored.has(pair.index) && isFree(pair.stored))));

  const taken = new Set(withKey.map((known) => known.tradeKey));
  const keys = batch.map(({ index, key }) => {
    const known = stored.get(index);
    return known?.key === key ? known.tradeKey : freeKey(key, taken);
  });
  return { stored, retimed: new Set(retimed.keys()), keys };
}

/** Most of a list has come before: what has the same key and the same exit is taken at once. */
function findUnchanged(batch: readonly Incoming[], withKey: readonly KnownTrade[]): Map<number, KnownTrade> {
  const byKey = groupBy(withKey, (known) => known.key);
  return new Map(
    batch.flatMap(({ index, key, trade }) => {
      const equal = byKey.get(key) ?? [];
      const place = equal.findIndex(({ exitPrice }) => exitPrice === trade.exitPrice);
      return place === -1 ? [] : equal.splice(place, 1).map((known) => [index, known] as const);
    }),
  );
}
