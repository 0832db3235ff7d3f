import { isReportsTab, type ReportsTab } from '../journal/pageTabs';
import { usePersistentState, writePersistentState } from '../kit/preferences/preferences';

const KEY = 'ui.reportsTab';

export function useReportsTab() {
  return usePersistentState<ReportsTab>(KEY, 'monthly', isReportsTab);
}

/** For what leads to the page from outside it. */
export function chooseReportsTab(tab: ReportsTab): void {
  writePersistentState(KEY, tab);
}
