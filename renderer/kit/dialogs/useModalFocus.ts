import { type RefObject, useEffect } from 'react';
import { focusByTab } from '../focus/focusByTab';
import { focusWindow } from '../focus/focusWindow';
import { stopsIn } from '../focus/stops';
import { type ReturnTo, useKeyboardReturn } from '../focus/useKeyboardReturn';

/**
 * Moves the keyboard into a dialog that opens and back to where it was when it closes. With `keep`, Tab goes round
 * inside; without, what stays in use around it is within reach.
 */
export function useModalFocus(dialog: RefObject<HTMLElement | null>, keep: boolean, returnTo?: ReturnTo): void {
  useKeyboardReturn(returnTo);
  useEffect(() => {
    const element = dialog.current;
    if (!element) return;
    if (!element.contains(document.activeElement)) focusWindow(element);
    if (!keep) return;

    const goRound = (event: KeyboardEvent) => {
      if (event.key !== 'Tab') return;
      const stops = stopsIn(element);
      const [end, next] = event.shiftKey ? [stops.at(0), stops.at(-1)] : [stops.at(-1), stops.at(0)];
      const hasMore = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
      // What has the keyboard may be no stop, but a text that stands before or after all of them.
      if (end && document.activeElement && document.activeElement.compareDocumentPosition(end) & hasMore) return;
      event.preventDefault();
      focusByTab(next);
    };
    element.addEventListener('keydown', goRound);
    return () => element.removeEventListener('keydown', goRound);
  }, [dialog, keep]);
}
