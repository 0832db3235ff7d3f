import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import { pairUp } from './pairUp';
import { priceDifference, type Route, type StoredFill } from './sameTrade';
import { isNumbered, numberedKey, tradeKeys, withoutNumber } from './tradeKey';

/**
 * The keys of a batch as the journal has them. Of several trades with equal keys, another journal's export may have
 * brought only the second: the exit tells which of them it is, and a new one gets the next free key.
 */
export function storedKeys(journal: Journal, trades: readonly ImportedTrade[], route: Route): string[] {
  const keys = tradeKeys(trades);
  const shared = new Set(keys.filter(isNumbered).map(withoutNumber));
  const equal = [...keys.entries()].filter(([, key]) => shared.has(key) || isNumbered(key));
  const holderOf = holderFinder(journal);
  const pairs = [...groupBy(equal, ([, key]) => withoutNumber(key)).values()].flatMap((group) =>
    group.flatMap(([id, key]) => {
      // A free key is the farthest from all.
      const exitPrice = holderOf(key)?.exitPrice ?? Number.POSITIVE_INFINITY;
      return group.map(([index]) => ({
        index,
        stored: { id, key },
        differences: [priceDifference(exitPrice, trades[index]?.exitPrice ?? 0), id === index ? 0 : 1],
      }));
    }),
  );
  for (const [index, { key }] of pairUp(pairs)) keys[index] = key;
  return route === 'list' ? replayKeys(trades, keys, holderOf) : keys;
}

type HolderFinder = (key: string) => Pick<StoredFill, 'exitPrice' | 'grossPnl'> | undefined;

/**
 * A day can be replayed several times, each time with a list that begins anew: a simulated trade with another result than
 * the one that has its key is another trade, and gets the next free key.
 */
function replayKeys(trades: readonly ImportedTrade[], keys: readonly string[], holderOf: HolderFinder): string[] {
  const used = new Set<string>();
  return keys.map((ownKey, index) => {
    const { isSim = false, grossPnl = 0 } = trades[index] ?? {};
    if (!isSim) return ownKey;
    const isTaken = (key: string) => {
      const holder = holderOf(key);
      return used.has(key) || (holder !== undefined && holder.exitPrice !== null && holder.grossPnl !== grossPnl);
    };
    const base = withoutNumber(ownKey);
    let number = 1;
    while (isTaken(numberedKey(base, number))) number += 1;
    const key = numberedKey(base, number);
    used.add(key);
    return key;
  });
}

/** Answers how the trade that has a key came in. */
function holderFinder(journal: Journal): HolderFinder {
  const find = journal.prepare<{ key: string }, ReturnType<HolderFinder> & { originalJson: string | null }>(
    `SELECT exit_price AS exitPrice, gross_pnl AS grossPnl, original_json AS originalJson FROM trades
    WHERE trade_key = @key
    UNION ALL SELECT exit_price, gross_pnl, NULL FROM removed_trades WHERE trade_key = @key`,
  );
  return (key) => {
    const trade = find.get({ key });
    return importedFields(trade?.originalJson ?? null) ?? trade;
  };
}
