import { useCallback, useMemo, useRef } from 'react';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { isTradeFilter, type TradeFilter } from '../../../shared/trades/tradeFilter';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { readPersistentState, usePersistentState } from '../../kit/preferences/preferences';
import { useWithInHand } from '../inHand';
import { useJournal } from '../journal';
import type { PageId } from '../pages';
import { letRowsGo } from '../rowsInUse';
import { applyFilter, NO_KINDS } from './applyFilter';
import { filterMeaning } from './filterMeaning';
import { emptyFilter, upgradeStoredFilter, withAnyDate } from './pageFilter';
import { isTagFilterActive, pruneTagFilter, type TagKinds, tagKinds } from './tagFilter';

const FILTER_KEY = 'ui.filter';

/** The filter at this moment, for what is printed far from the filter bar. */
export function currentFilter(): TradeFilter {
  return readPersistentState(FILTER_KEY, emptyFilter(''), isTradeFilter, upgradeStoredFilter);
}

/** The pages that also look beyond the filter's period. */
const ANY_DATE_PAGES: readonly PageId[] = ['calendar', 'dashboard', 'trades', 'goals'];

export type PageTradeFilter = {
  /** The filter in force: the stored one without tags that are gone. Every edit starts from it. */
  filter: TradeFilter;
  setFilter: (filter: TradeFilter) => void;
  clearFilter: () => void;
  /** For `FilterMeaningContext`. */
  meaning: string;
  /** The trades that pass; null while they can't be known yet. */
  passing: readonly StoredTrade[] | null;
  /** What lists of them show: these, and what the trader is still at work on. */
  filtered: readonly StoredTrade[] | null;
  /** The trades of any day that pass the rest of the filter; null also on pages that don't ask for them. */
  anyDate: readonly StoredTrade[] | null;
  /** The same for whoever asks on any page; none while they can't be known yet. */
  findAnyDate: () => StoredTrade[];
  /** How many of these the filter holds back; they may not be in the list yet. */
  countHidden: (trades: readonly StoredTrade[]) => number;
};

/** The one filter of all pages, kept over restarts, and what it leaves of the trade list. */
export function useTradeFilter(page: PageId, trades: readonly StoredTrade[] | null, today: string): PageTradeFilter {
  const { tagGroups } = useJournal();
  const { weekStart } = useDisplay();
  const [stored, store] = usePersistentState(FILTER_KEY, emptyFilter(today), isTradeFilter, upgradeStoredFilter);
  const setFilter = useCallback(
    (next: TradeFilter) => {
      letRowsGo();
      store(next);
    },
    [store],
  );
  const kinds = useTagKinds(tagGroups);
  const filter = useMemo(() => (kinds ? pruneTagFilter(stored, kinds) : stored), [stored, kinds]);

  // Tags can't be tested before their lists are known, and an empty list would say that nothing matches.
  const needsKinds = isTagFilterActive(filter.tags);
  const known = needsKinds && !kinds ? null : trades;
  // Lists that nothing is held against must not make every page work its figures out again when they arrive.
  const testedKinds = needsKinds && kinds ? kinds : NO_KINDS;
  const passing = useMemo(
    () => known && applyFilter(known, filter, testedKinds, weekStart),
    [known, filter, testedKinds, weekStart],
  );
  const meaning = filterMeaning(filter, weekStart);
  const filtered = useWithInHand(known, passing, meaning);
  const looksBeyond = ANY_DATE_PAGES.includes(page);
  // The list stays the same one from month to month, and with it every figure worked out from it.
  const beyond = useSame(withAnyDate(filter));
  const findAnyDate = useCallback(
    () => (known ? applyFilter(known, beyond, testedKinds) : []),
    [known, beyond, testedKinds],
  );
  const passingAnyDate = useMemo(
    () => (looksBeyond && known ? findAnyDate() : null),
    [looksBeyond, known, findAnyDate],
  );
  const anyDate = useWithInHand(known, passingAnyDate, beyond);

  const clearFilter = useCallback(() => setFilter(emptyFilter(today)), [setFilter, today]);
  const countHidden = (some: readonly StoredTrade[]) =>
    some.length - applyFilter(some, filter, testedKinds, weekStart).length;
  return { filter, setFilter, clearFilter, meaning, passing, filtered, anyDate, findAnyDate, countHidden };
}

/** Holds on to the value that came first while later ones say the same. */
function useSame(filter: TradeFilter): TradeFilter {
  const held = useRef(filter);
  if (JSON.stringify(held.current) !== JSON.stringify(filter)) held.current = filter;
  return held.current;
}

/** Null until the lists are known. They are read anew on every change of page; the same lists stay the same map. */
function useTagKinds(groups: readonly TagGroup[] | null): TagKinds | null {
  const held = useRef<TagKinds | null>(null);
  return useMemo(() => {
    const fresh = groups && tagKinds(groups);
    if (!fresh || !held.current || !haveSameEntries(fresh, held.current)) held.current = fresh;
    return held.current;
  }, [groups]);
}

function haveSameEntries(a: TagKinds, b: TagKinds): boolean {
  return a.size === b.size && [...a].every(([id, kind]) => b.get(id) === kind);
}
