import { type RefObject, useEffect, useRef, useState } from 'react';
import { focusPage } from '../focus/focusPage';
import { focusedOrLast } from '../focus/lastFocused';
import { stopsIn } from '../focus/stops';

/** Where the keyboard goes on from, when a dialog has been stepped away from what opened it. */
export type ReturnTo = () => HTMLElement | null | undefined;

/** What opened the dialog that closed last. */
let lastOpener: HTMLElement | null = null;

/**
 * Moves the keyboard into a dialog that opens and back to where it was when it closes. With `keep`, Tab goes round
 * inside; without, what stays in use around it is within reach.
 */
export function useModalFocus(dialog: RefObject<HTMLElement | null>, keep: boolean, returnTo?: ReturnTo): void {
  const latest = useRef(returnTo);
  useEffect(() => {
    latest.current = returnTo;
  });

  // While drawing, since something inside may take the focus before the effect runs.
  const [before] = useState(focusedOrLast);
  useEffect(() => {
    const element = dialog.current;
    if (!element) return;
    const opener = findOpener(before);
    if (!element.contains(document.activeElement)) element.focus({ preventScroll: true });

    const goRound = (event: KeyboardEvent) => {
      if (event.key !== 'Tab') return;
      const stops = stopsIn(element);
      const [first, last] = [stops.at(0), stops.at(-1)];
      const now = document.activeElement;
      if (event.shiftKey ? now === first || now === element : now === last || !last) {
        event.preventDefault();
        (event.shiftKey ? last : first)?.focus();
      }
    };
    if (keep) element.addEventListener('keydown', goRound);

    return () => {
      element.removeEventListener('keydown', goRound);
      const now = document.activeElement;
      const lost = now === null || now === document.body || element.contains(now);
      lastOpener = opener;
      if (!lost) return;
      const home = latest.current?.() ?? opener;
      if (home?.isConnected) home.focus({ preventScroll: true });
      // What opened it has gone since, with its row or its page.
      else focusPage();
    };
  }, [dialog, keep, before]);
}

function findOpener(before: Element | null): HTMLElement | null {
  if (before instanceof HTMLElement && before.isConnected) return before;
  // A dialog that this one takes the place of is gone by now, and has put the focus back where the page let it.
  const now = document.activeElement;
  return now instanceof HTMLElement && now !== document.body ? now : lastOpener;
}
