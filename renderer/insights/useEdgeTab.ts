import { type EdgeTab, isEdgeTab } from '../journal/pageTabs';
import { usePersistentState } from '../kit/preferences/preferences';

export function useEdgeTab() {
  return usePersistentState<EdgeTab>('ui.edgeTab', 'insights', isEdgeTab);
}
