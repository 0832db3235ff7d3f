import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import type { Incoming, Route } from './comparedTrades';
import { findOnOtherClock } from './otherClock';
import { pairsOf } from './pairsOf';
import { pairUp } from './pairUp';
import { fillsAround, fillsWithKeys, type StoredTradeFill } from './storedFills';
import { freeKey, tradeKey } from './tradeKey';

/** What the journal has of a batch, by the place there. */
export type FoundTrades = {
  /** Deleted ones and those removed for good among them. */
  stored: Map<number, StoredTradeFill>;
  /** The places of those that the batch tells at another hour. */
  retimed: ReadonlySet<number>;
  /** The key of each trade: a new one has the next that is free. */
  keys: string[];
};

/** Finds the trades of a batch in the journal. */
export function findStored(journal: Journal, trades: readonly ImportedTrade[], route: Route): FoundTrades {
  const batch = trades.map((trade, index) => ({ index, trade, key: tradeKey(trade), route, clockChange: 0 }));
  const stored = new Map<number, StoredTradeFill>();
  const used = new Set<number>();
  const left = () => batch.filter(({ index }) => !stored.has(index));
  const isFree = ({ id }: StoredTradeFill) => !used.has(id);
  const take = (found: ReadonlyMap<number, StoredTradeFill>) => {
    for (const [index, fill] of found) {
      stored.set(index, fill);
      used.add(fill.id);
    }
  };

  const withKey = fillsWithKeys(journal, batch);
  take(findUnchanged(batch, withKey));
  const pairs = pairsOf(left(), [...withKey, ...fillsAround(journal, left())].filter(isFree));
  take(pairUp(pairs.filter((pair) => pair.isSameExitTime)));
  const retimed = route === 'export' ? new Map<number, StoredTradeFill>() : findOnOtherClock(journal, left(), isFree);
  take(retimed);
  // Another journal may not know the last exit.
  take(pairUp(pairs.filter((pair) => !stored.has(pair.index) && isFree(pair.stored))));

  const taken = new Set(withKey.map((fill) => fill.tradeKey));
  const keys = batch.map(({ index, key }) => {
    const fill = stored.get(index);
    return fill?.key === key ? fill.tradeKey : freeKey(key, taken);
  });
  return { stored, retimed: new Set(retimed.keys()), keys };
}

/** Most of a list has come before: what has the same key and the same exit is taken at once. */
function findUnchanged(batch: readonly Incoming[], withKey: readonly StoredTradeFill[]): Map<number, StoredTradeFill> {
  const byKey = groupBy(withKey, (fill) => fill.key);
  return new Map(
    batch.flatMap(({ index, key, trade }) => {
      const fills = byKey.get(key) ?? [];
      const place = fills.findIndex(({ exitPrice }) => exitPrice === trade.exitPrice);
      return place === -1 ? [] : fills.splice(place, 1).map((fill) => [index, fill] as const);
    }),
  );
}
