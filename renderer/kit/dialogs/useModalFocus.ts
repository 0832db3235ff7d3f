import { type RefObject, useEffect } from 'react';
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
      const [first, last] = [stops.at(0), stops.at(-1)];
      const now = document.activeElement;
      if (event.shiftKey ? isBefore(now, first) : now === last || !last) {
        event.preventDefault();
        (event.shiftKey ? last : first)?.focus();
      }
    };
    element.addEventListener('keydown', goRound);
    return () => element.removeEventListener('keydown', goRound);
  }, [dialog, keep]);
}

/** Whether Shift and Tab would lead out of the dialog: from its first stop, or from what stands or begins before it. */
function isBefore(now: Element | null, first: Element | undefined): boolean {
  if (!now || !first || now === first) return true;
  return (now.compareDocumentPosition(first) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
}
