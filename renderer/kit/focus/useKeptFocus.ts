import { useEffect } from 'react';
import { takesText } from './keyStack';
import { lastFocused } from './lastFocused';
import { stopsIn } from './stops';

/** When what has the keyboard goes, as the row of a deleted thing does, the control after it has it next. */
export function useKeptFocus(): void {
  useEffect(() => {
    const observer = new MutationObserver((records) => {
      const lost = lastFocused();
      // A dialog or menu that closes hands the keyboard back itself.
      if (!lost || lost.isConnected || lost.closest('[role="dialog"], [role="menu"]')) return;
      const gone = records.find(({ removedNodes }) => [...removedNodes].some((node) => node.contains(lost)));
      // Whoever changed the page may still have a place of its own in mind.
      if (gone) setTimeout(() => handOn(gone));
    });
    observer.observe(document.body, { childList: true, subtree: true });
    return () => observer.disconnect();
  }, []);
}

function handOn({ target, previousSibling, nextSibling }: MutationRecord): void {
  if (document.activeElement !== document.body || !(target instanceof Element)) return;
  // Never into a text nobody meant to change.
  const stops = stopsIn(target.closest('[role="dialog"], main') ?? document).filter((stop) => !takesText(stop));
  const before = previousSibling ?? target;
  const isAfter = (stop: Element) =>
    nextSibling?.contains(stop) ||
    (!before.contains(stop) && before.compareDocumentPosition(stop) === Node.DOCUMENT_POSITION_FOLLOWING);
  (stops.find(isAfter) ?? stops.at(-1))?.focus({ preventScroll: true });
}
