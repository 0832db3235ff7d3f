import { useEffect } from 'react';
import { controlAt } from './controlAt';
import { isStill } from './isStill';

/**
 * The second press of a double click counts only for what took the first. It was never meant for what the first one has
 * brought under the pointer: a box that it opened, or a list that it moved. Nor was it meant to close what that one opened,
 * or to take the keyboard away from there.
 */
export function useDoubleClicks(): void {
  useEffect(() => {
    let first: Element | null = null;
    let place = { x: 0, y: 0 };
    let counts = true;
    const look = (event: MouseEvent) => {
      const control = controlAt(event.target);
      if (event.detail < 2) {
        first = control;
        place = event;
        counts = true;
      } else if (event.type === 'mousedown') {
        // What began there ends with it, wherever it was dragged to.
        counts = (control === first || isDrawnAnew(first, control)) && !control?.matches('button[aria-expanded]');
      } else if (event.type === 'dblclick' && !isStill(place, event)) {
        // It would undo what was dragged, as the width of a panel or the scale of a chart.
        counts = false;
      }
      if (counts) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    const ended = new AbortController();
    for (const kind of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
      window.addEventListener(kind, look, { capture: true, signal: ended.signal });
    }
    return () => ended.abort();
  }, []);
}

/** A box that is drawn anew at each step takes its step buttons along, which may be pressed again and again. */
function isDrawnAnew(before: Element | null, now: Element | null): boolean {
  return Boolean(now?.ariaLabel) && before?.ariaLabel === now?.ariaLabel;
}
