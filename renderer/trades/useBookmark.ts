import { type MouseEvent, useRef } from 'react';
import { kestrune } from '../../bridge/client';
import type { StoredTrade } from '../../shared/trades/trade';
import { useJournal } from '../journal/journal';
import { onePress } from '../kit/buttons/onePress';

/** Sets the trade's bookmark, or removes it. */
export function useBookmark({ id, bookmarked }: StoredTrade): (event: MouseEvent) => void {
  const { replaceTrade } = useJournal();
  // The button isn't disabled meanwhile: it would flicker and lose the keyboard.
  const busy = useRef(false);
  return onePress(async () => {
    if (busy.current) return;
    busy.current = true;
    try {
      const updated = await kestrune.updateJournalFields(id, { bookmarked: !bookmarked });
      if (updated) replaceTrade(updated);
    } finally {
      busy.current = false;
    }
  });
}
