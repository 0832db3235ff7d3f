import { useEffect } from 'react';
import { controlAt } from './controlAt';

/**
 * The second click of a double click counts only for what took the first. It was never meant for what the first one has
 * brought under the pointer: a box that it opened, or a list that it moved. Nor was it meant to close what that one opened,
 * or to take the keyboard away from there.
 */
export function useDoubleClicks(): void {
  useEffect(() => {
    let first: Element | null = null;
    const look = (event: MouseEvent) => {
      const control = controlAt(event.target);
      const isOther = control !== first && !isDrawnAnew(first, control);
      if (event.detail < 2) {
        first = control;
      } else if (isOther || control?.matches('button[aria-expanded]')) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    };
    const kinds = ['mousedown', 'mouseup', 'click'] as const;
    for (const kind of kinds) window.addEventListener(kind, look, true);
    return () => {
      for (const kind of kinds) window.removeEventListener(kind, look, true);
    };
  }, []);
}

/** A box that is drawn anew at each step takes its step buttons along, which may be pressed again and again. */
function isDrawnAnew(before: Element | null, now: Element | null): boolean {
  return Boolean(now?.ariaLabel) && before?.ariaLabel === now?.ariaLabel;
}
