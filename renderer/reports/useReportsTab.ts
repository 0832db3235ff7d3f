import { isReportsTab, type ReportsTab } from '../journal/pageTabs';
import { usePersistentState } from '../kit/preferences/preferences';

export function useReportsTab() {
  return usePersistentState<ReportsTab>('ui.reportsTab', 'monthly', isReportsTab);
}
