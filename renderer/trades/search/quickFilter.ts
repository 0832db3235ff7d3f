import { inRange } from '../../../shared/time/inRange';
import { sessionMinute } from '../../../shared/time/sessionMinute';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import type { Direction, StoredTrade } from '../../../shared/trades/trade';
import { matches, searchWords } from '../../../shared/values/matches';

/** Narrows the list for the moment; it is never stored. */
export type QuickFilter = {
  text: string;
  /** The label of a session. */
  session: string | null;
  side: Direction | null;
};

export const NO_QUICK_FILTER: QuickFilter = { text: '', session: null, side: null };

export function isQuickFilterActive({ text, session, side }: QuickFilter): boolean {
  return text.trim() !== '' || session !== null || side !== null;
}

/** How many trades each choice would leave, given the other parts of the filter. */
export type QuickCounts = { long: number; short: number; sessions: ReadonlyMap<string, number> };

type QuickFiltered = { trades: readonly StoredTrade[]; counts: QuickCounts };

/** Filters and counts in one go, since both are wanted at every key pressed. `searchText` is in lower case. */
export function quickFilter(
  trades: readonly StoredTrade[],
  filter: QuickFilter,
  sessions: readonly SessionTime[],
  searchText: (trade: StoredTrade) => string,
): QuickFiltered {
  const words = searchWords(filter.text);
  const chosen = sessions.find(({ label }) => label === filter.session);
  const sides = { long: 0, short: 0 };
  const inSessions = sessions.map(() => 0);
  const minuteOf = sessionMinute(sessions);

  const passing = trades.filter((trade) => {
    if (words.length > 0 && !matches(searchText(trade), words)) return false;
    const minute = minuteOf(trade);
    const isOnSide = filter.side === null || trade.direction === filter.side;
    const isInSession = !chosen || inRange(minute, chosen);
    if (isInSession) sides[trade.direction] += 1;
    if (isOnSide) {
      for (const [place, session] of sessions.entries()) {
        if (inRange(minute, session)) inSessions[place] = (inSessions[place] ?? 0) + 1;
      }
    }
    return isOnSide && isInSession;
  });

  return {
    // The same list while nothing is held back, so that what was worked out from it still holds.
    trades: passing.length === trades.length ? trades : passing,
    counts: { ...sides, sessions: new Map(sessions.map(({ label }, place) => [label, inSessions[place] ?? 0])) },
  };
}
