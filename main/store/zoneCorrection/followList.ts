import { DAY_MS } from '../../../shared/time/days';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import type { RetimedTrade } from '../matching/retimedTrades';
import { batchSpan } from '../matching/sameTrade';
import { tradeMover } from './movedStudyTrades';
import { storeTimes } from './storeTimes';

/**
 * Gives trades the times at which a list tells them now, and its keys, by which the next list finds them at once: also
 * those that are deleted or removed for good. They keep what was measured until the prices of the new times are found.
 */
export function followList(
  journal: Journal,
  retimed: ReadonlyMap<number, RetimedTrade>,
  trades: readonly ImportedTrade[],
  keys: readonly string[],
): void {
  if (retimed.size === 0 || isOld(journal, trades)) return;
  const moveTrade = tradeMover(journal);
  const setKey = journal.prepare(`UPDATE trades SET trade_key = ?, post_checked = NULL WHERE id = ?`);
  const moveRemoved =
    journal.prepare(`UPDATE removed_trades SET trade_key = ?, entry_time = ?, from_study = 0, time_zone = NULL
    WHERE trade_key = ?`);
  const moved = [...retimed].flatMap(([index, { id, tradeKey, entryTime }]) => {
    const [told, key] = [trades[index], keys[index]];
    if (!told) return [];
    if (id < 0) moveRemoved.run(key, told.entryTime, tradeKey);
    else setKey.run(key, id);
    return moveTrade(id, entryTime, told);
  });
  storeTimes(journal, moved, null);
}

/** A list that ends days before the journal does tells the hours of its time, not of now. */
function isOld(journal: Journal, trades: readonly ImportedTrade[]): boolean {
  const accounts = new Set(trades.map(({ account }) => account));
  return (
    journal
      .prepare(`SELECT 1 FROM trades
        WHERE platform <> 'manual' AND account IN (SELECT value FROM json_each(?)) AND entry_time > ?`)
      .get(JSON.stringify([...accounts]), batchSpan(trades, 2 * DAY_MS).to) !== undefined
  );
}
