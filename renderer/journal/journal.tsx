import { createContext, type ReactNode, useContext, useMemo } from 'react';
import type { TagGroup } from '../../shared/trades/tags';
import type { StoredTrade } from '../../shared/trades/trade';

/** What anything in the window needs that shows the journal or edits it. The trades themselves go from page to part. */
export type Journal = {
  /** Null until they are loaded. */
  tagGroups: readonly TagGroup[] | null;
  /** Puts a trade that the back end answered with into the window's list. */
  replaceTrade: (trade: StoredTrade) => void;
  replaceTrades: (trades: readonly StoredTrade[]) => void;
  /** After a change that needs everything loaded again. */
  reloadJournal: () => void;
};

const JournalContext = createContext<Journal | null>(null);

export function JournalProvider({ children, ...journal }: Journal & { children: ReactNode }) {
  const { tagGroups, replaceTrade, replaceTrades, reloadJournal } = journal;
  // The same object from one edit of a trade to the next, which redraws only what shows the trades.
  const value = useMemo(
    () => ({ tagGroups, replaceTrade, replaceTrades, reloadJournal }),
    [tagGroups, replaceTrade, replaceTrades, reloadJournal],
  );
  return <JournalContext value={value}>{children}</JournalContext>;
}

export function useJournal(): Journal {
  const journal = useContext(JournalContext);
  if (!journal) throw new Error('Outside the window there is no journal to edit');
  return journal;
}
