import { useState } from 'react';
import { isPageId, type PageId } from '../journal/pages';
import { usePersistentState } from '../kit/preferences';

export type PageSwitch = {
  page: PageId;
  navigate: (page: PageId) => void;
  /** Goes to and fro between the last two pages. */
  goBack: () => void;
};

/** The page on show, remembered over restarts, and the one before it. */
export function usePageSwitch(): PageSwitch {
  const [page, setPage] = usePersistentState<PageId>('ui.activePage', 'dashboard', isPageId);
  const [previous, setPrevious] = useState<PageId | null>(null);

  const navigate = (next: PageId): void => {
    if (next === page) return;
    setPrevious(page);
    setPage(next);
  };
  return { page, navigate, goBack: () => previous !== null && navigate(previous) };
}
