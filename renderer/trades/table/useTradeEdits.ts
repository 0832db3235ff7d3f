/*
 * Bundles the two edits that rows offer, bookmark and tags. Both hand the updated trade to
 * onTradeUpdated, and both are rebuilt when that callback changes, so callers should keep it
 * stable.
 */
import { useMemo } from 'react';
import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { type TagSetter, tradeTagSetter } from './tradeTagSetter';

type TradeEdits = { onToggleBookmark: (trade: StoredTrade) => void; onSetTag: TagSetter };

/** What can be changed in the rows of a table. */
export function useTradeEdits(onTradeUpdated: (trade: StoredTrade) => void): TradeEdits {
  return useMemo(
    () => ({
      onSetTag: tradeTagSetter(onTradeUpdated),
      async onToggleBookmark({ id, bookmarked }) {
        const updated = await kestrune.updateJournalFields(id, { bookmarked: !bookmarked });
        // Without an updated trade the list stays as it is.
        if (updated) onTradeUpdated(updated);
      },
    }),
    [onTradeUpdated],
  );
}
