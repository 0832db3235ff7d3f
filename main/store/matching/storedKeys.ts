import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import { pairUp } from './pairUp';
import { priceDifference, type Route } from './sameTrade';
import { numberedKey, roundKeyPrice, tradeKeys, withoutNumber } from './tradeKey';

/**
 * The keys of a batch as the journal has them. Of several trades with equal keys, another journal's export may have
 * brought only the second: the exit tells which of them it is, and a new one gets the next free key.
 */
export function storedKeys(journal: Journal, trades: readonly ImportedTrade[], route: Route): string[] {
  const keys = tradeKeys(trades);
  const equal = [...groupBy(keys.entries(), ([, key]) => withoutNumber(key)).values()].filter(
    (group) => group.length > 1,
  );
  const exitOf = exitFinder(journal);
  const pairs = equal.flatMap((group) =>
    group.flatMap(([id, key]) => {
      const exitPrice = exitOf(key);
      return group.map(([index]) => ({
        index,
        stored: { id, key },
        differences: [priceDifference(exitPrice, trades[index]?.exitPrice ?? 0), id === index ? 0 : 1],
      }));
    }),
  );
  for (const [index, { key }] of pairUp(pairs)) keys[index] = key;
  return route === 'list' ? replayKeys(trades, keys, exitOf) : keys;
}

/**
 * A day can be replayed several times, each time with a list that begins anew: a simulated trade that left at another
 * price than the one that has its key is another trade.
 */
function replayKeys(trades: readonly ImportedTrade[], keys: string[], exitOf: (key: string) => number): string[] {
  const used = new Set<string>();
  return keys.map((ownKey, index) => {
    const { isSim = false, exitPrice = 0 } = trades[index] ?? {};
    if (!isSim) return ownKey;
    // Older journals hold it with six decimals.
    const own = [exitPrice, roundKeyPrice(exitPrice)];
    const isOther = (key: string) => {
      const exit = exitOf(key);
      return Number.isFinite(exit) && own.every((price) => priceDifference(exit, price) > 0);
    };
    let [key, number] = [withoutNumber(ownKey), 1];
    while (used.has(key) || isOther(key)) {
      number += 1;
      key = numberedKey(withoutNumber(ownKey), number);
    }
    used.add(key);
    return key;
  });
}

/** Answers the exit price that a key's trade came in with; a free key is the farthest from all. */
function exitFinder(journal: Journal): (key: string) => number {
  const find = journal.prepare<{ key: string }, { exitPrice: number | null; originalJson: string | null }>(
    `SELECT exit_price AS exitPrice, original_json AS originalJson FROM trades WHERE trade_key = @key
    UNION ALL SELECT exit_price, NULL FROM removed_trades WHERE trade_key = @key`,
  );
  return (key) => {
    const trade = find.get({ key });
    return importedFields(trade?.originalJson ?? null)?.exitPrice ?? trade?.exitPrice ?? Number.POSITIVE_INFINITY;
  };
}
