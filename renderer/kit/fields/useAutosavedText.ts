import { useLayoutEffect, useMemo, useSyncExternalStore } from 'react';
import { autosavedText, type SaveStatus, type SaveText } from './autosavedText';

export const STATUS_TEXT: Readonly<Record<SaveStatus, string>> = {
  saved: 'Saved',
  unsaved: 'Unsaved changes',
  saving: 'Saving…',
  failed: "Couldn't save your notes. Click outside the box to try again.",
};

export type AutosavedTextOptions = {
  /** Names the record and its text, such as "trade 12 note"; boxes with the same key share what is typed. */
  textKey: string;
  /** What the record holds. */
  stored: string;
  /** Its first request must carry the text: when the window closes, no answer comes back for a second one. */
  save: SaveText;
};

type AutosavedTextBox = {
  text: string;
  status: SaveStatus;
  change: (text: string) => void;
  /** Saves now if there is something to save; for the moment when the box loses the focus. */
  flush: () => void;
};

/** A text that saves itself shortly after the last key, and when its box or the window goes away. */
export function useAutosavedText({ textKey, stored, save }: AutosavedTextOptions): AutosavedTextBox {
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the record holds later comes through `take`
  const shared = useMemo(() => autosavedText(textKey, stored), [textKey]);
  const { text, status } = useSyncExternalStore(shared.subscribe, shared.read);

  // With the drawing, so that no answer of a save can come between a record and its box.
  useLayoutEffect(() => shared.open(), [shared]);
  useLayoutEffect(() => shared.saveWith(save), [shared, save]);
  useLayoutEffect(() => shared.take(stored), [shared, stored]);

  return { text, status, change: shared.change, flush: shared.flush };
}
