import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import { pairUp } from './pairUp';
import { priceDifference } from './sameTrade';
import { tradeKeys } from './tradeKey';

/**
 * The keys of a batch as the journal has them. Of several trades with equal keys, another journal's export may have
 * brought only the second: the exit tells which of them it is, and a new one gets the next free key.
 */
export function storedKeys(journal: Journal, trades: readonly ImportedTrade[]): string[] {
  const keys = tradeKeys(trades);
  const equal = [...groupBy(keys.entries(), ([, key]) => key.replace(/#\d+$/, '')).values()].filter(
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
  return keys;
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
