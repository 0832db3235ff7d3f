import { type EdgeTab, isEdgeTab } from '../journal/pageTabs';
import { usePersistentState, writePersistentState } from '../kit/preferences/preferences';

const KEY = 'ui.edgeTab';

export function useEdgeTab() {
  return usePersistentState<EdgeTab>(KEY, 'insights', isEdgeTab);
}

/** For what leads to the page from outside it. */
export function chooseEdgeTab(tab: EdgeTab): void {
  writePersistentState(KEY, tab);
}
