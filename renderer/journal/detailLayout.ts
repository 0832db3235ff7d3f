/*
 * Remembers where the trader wants trades to open, centered until they choose otherwise.
 */
import { usePersistentState } from '../kit/preferences/preferences';

/** Where a trade opens: over the page, or beside its list. */
export type DetailLayout = 'center' | 'side';

export const DETAIL_LAYOUTS: readonly { value: DetailLayout; label: string }[] = [
  { value: 'center', label: 'Centered pop-up' },
  { value: 'side', label: 'Side panel' },
];

export function useDetailLayout() {
  return usePersistentState<DetailLayout>('ui.tradeDetailLayout', 'center', isDetailLayout);
}

/**
 * Checks a value against the offered options themselves, so a layout added there is accepted here
 * as well.
 */
function isDetailLayout(value: unknown): value is DetailLayout {
  return DETAIL_LAYOUTS.some((layout) => layout.value === value);
}
