import { useEffect } from 'react';
import { controlAt } from './controlAt';

/**
 * The second click of a double click counts only for what took the first. It was never meant for what the first one has
 * brought under the pointer: a box that it opened, or a list that it moved. Nor was it meant to close what that one opened.
 */
export function useDoubleClicks(): void {
  useEffect(() => {
    let first: Element | null = null;
    const look = (event: MouseEvent) => {
      const control = controlAt(event.target);
      if (event.detail < 2) {
        first = control;
      } else if (control?.ariaExpanded || (control !== first && !isDrawnAnew(first, control))) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    };
    window.addEventListener('click', look, true);
    return () => window.removeEventListener('click', look, true);
  }, []);
}

/** A box that is drawn anew at each step takes its step buttons along, which may be pressed again and again. */
function isDrawnAnew(before: Element | null, now: Element | null): boolean {
  return Boolean(now?.ariaLabel) && before?.ariaLabel === now?.ariaLabel;
}
