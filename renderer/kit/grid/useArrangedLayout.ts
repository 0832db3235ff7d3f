import { useCallback, useMemo, useState } from 'react';
import { isRecord } from '../../../shared/values/checks';
import { usePersistentState } from '../preferences/preferences';
import { firstLaunchRequest } from './firstLaunchRequest';

/** How a page keeps its arrangement, the boxes among it. All functions are plain ones of the page's own module. */
export type LayoutRecord<Layout> = {
  /** The preference that holds it. */
  key: string;
  fresh: () => Layout;
  /** Makes any stored value a whole and current layout. */
  normalize: (stored: unknown) => Layout;
  isCurrent: (stored: unknown) => boolean;
};

/** What `PaneGrid` needs to know of the record that its boxes come from. */
export type Arranging = {
  /** Each new number asks for the boxes to be lined up once; 0 asks for nothing. */
  alignRequest: number;
  /** Null while the layout is as it came. */
  onReset: (() => void) | null;
};

/** A page's arrangement as state: repaired when read, stored at every change, and lined up when it is new. */
export function useArrangedLayout<Layout extends object>({ key, fresh, normalize, isCurrent }: LayoutRecord<Layout>) {
  // Asked before the preference writes the repaired layout back.
  const [alignRequest, setAlignRequest] = useState(() => firstLaunchRequest(key, isCurrent));
  const [first] = useState(fresh);
  const isLayout = (value: unknown): value is Layout => isRecord(value);
  const [layout, setLayout] = usePersistentState<Layout>(key, first, isLayout, normalize);

  const isAsItCame = useMemo(() => JSON.stringify(layout) === JSON.stringify(fresh()), [layout, fresh]);
  const reset = useCallback(() => {
    setLayout(fresh);
    setAlignRequest((last) => last + 1);
  }, [setLayout, fresh]);
  const arranging: Arranging = { alignRequest, onReset: isAsItCame ? null : reset };
  return { layout, setLayout, arranging };
}
