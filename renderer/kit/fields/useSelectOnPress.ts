import { useEffect } from 'react';

/** Numbers, and what else is typed anew, not mended: a date, a time, what the program proposes. */
const TYPED_ANEW = 'input:is([inputmode], [data-typed-anew])';

/** A shaking hand moves less than from one figure to the next. */
const SHAKE_PX = 4;

/**
 * In a box that is typed anew, the press that brings the keyboard selects the whole, as the Tab key does. A further press
 * places the caret, also one that comes back from another window, and dragging marks what it passes.
 */
export function useSelectOnPress(): void {
  useEffect(() => {
    /** What was pressed since it got the keyboard. */
    let inHand: Element | null = null;
    let press = { inHand: inHand as Element | null, x: 0 };

    const begin = ({ target, detail, button, shiftKey, clientX }: MouseEvent) => {
      // A double click is one press: it would mark a part of a date.
      if (detail > 1) return;
      press = { inHand, x: clientX };
      // What is selected, also since the box was left, would be dragged away as a text.
      if (isTypedAnew(target) && button === 0 && !shiftKey) getSelection()?.empty();
    };
    const end = ({ target, button, clientX }: MouseEvent) => {
      // A drag may end beside its box.
      inHand = isTypedAnew(target) ? target : document.activeElement;
      if (!isTypedAnew(target) || target === press.inHand) return;
      const isMarked = target.selectionStart !== target.selectionEnd;
      if (!isMarked || (button === 0 && Math.abs(clientX - press.x) <= SHAKE_PX)) target.select();
    };
    const leave = () => {
      // While another window is in front the box only waits.
      if (document.hasFocus()) inHand = null;
    };

    const ended = new AbortController();
    const options = { capture: true, signal: ended.signal };
    window.addEventListener('mousedown', begin, options);
    window.addEventListener('click', end, options);
    // What is pasted from its menu is typed, too.
    window.addEventListener('contextmenu', (event) => event.button === 2 && end(event), options);
    window.addEventListener('focusout', leave, options);
    return () => ended.abort();
  }, []);
}

function isTypedAnew(target: EventTarget | null): target is HTMLInputElement {
  return target instanceof HTMLInputElement && target.matches(TYPED_ANEW);
}
