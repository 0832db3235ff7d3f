import { useEffect } from 'react';
import { focusPage } from './focusPage';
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

/** What the next key might change though nobody meant to: texts, lists, boxes to tick and whatever is on or off. */
const CHANGES = 'input, select, textarea, [aria-checked], [aria-pressed]';

function handOn({ target, previousSibling, nextSibling }: MutationRecord): void {
  if (document.activeElement !== document.body || !(target instanceof Element)) return;
  const stops = stopsIn(target.closest('[role="dialog"], main') ?? document).filter((stop) => !stop.matches(CHANGES));
  const before = previousSibling ?? target;
  const isAfter = (stop: Element) =>
    nextSibling?.contains(stop) ||
    (!before.contains(stop) && before.compareDocumentPosition(stop) === Node.DOCUMENT_POSITION_FOLLOWING);
  const next = stops.find(isAfter) ?? stops.at(-1);
  if (next) next.focus({ preventScroll: true });
  // What comes in its place may still be worked out.
  else focusPage();
}
