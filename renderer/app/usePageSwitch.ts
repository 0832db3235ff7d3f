import { useState } from 'react';
import { isPageId, type PageId } from '../journal/pages';
import { closeMenus } from '../kit/focus/keyStack';
import { usePersistentState } from '../kit/preferences/preferences';
import { useShortcut } from './useShortcut';

export type PageSwitch = {
  page: PageId;
  navigate: (page: PageId) => void;
  /** Whether the page's boxes are being arranged, which ends with the page. */
  customizing: boolean;
  setCustomizing: (customizing: boolean) => void;
};

/** The page on show, remembered over restarts. Its shortcut goes to and fro between the last two. */
export function usePageSwitch(): PageSwitch {
  const [page, setPage] = usePersistentState<PageId>('ui.activePage', 'dashboard', isPageId);
  const [previous, setPrevious] = useState<PageId | null>(null);
  const [customizing, setCustomizing] = useState(false);

  const navigate = (next: PageId): void => {
    if (next === page) return;
    setCustomizing(false);
    setPrevious(page);
    setPage(next);
  };
  useShortcut('previousPage', () => {
    closeMenus();
    if (previous !== null) navigate(previous);
  });
  return { page, navigate, customizing, setCustomizing };
}
