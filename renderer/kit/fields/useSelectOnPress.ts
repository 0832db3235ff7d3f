import { useEffect } from 'react';

/** Numbers, and what else is typed anew, not mended: a date, a time, what the program proposes. */
const TYPED_ANEW = 'input:is([inputmode], [data-typed-anew])';

/** A shaking hand moves less than from one figure to the next. */
const SHAKE_PX = 4;

/**
 * In a box that is typed anew, the press that brings the keyboard selects the whole, as the Tab key does. A further press
 * places the caret, also in what was typed since, and dragging marks what it passes.
 */
export function useSelectOnPress(): void {
  useEffect(() => {
    /** What was pressed or typed into since it got the keyboard: now, and when the press began. */
    let inHand: EventTarget | null = null;
    let before: EventTarget | null = null;
    let press: { target: EventTarget | null; x: number } = { target: null, x: 0 };

    const begin = ({ target, detail, button, shiftKey, clientX }: MouseEvent) => {
      // A double click is one press: it would mark a part of a date.
      if (detail > 1 && target === press.target) return;
      // A press elsewhere ends the typing, also beside a dialog, whose box keeps the keyboard.
      if (target !== inHand) inHand = null;
      before = inHand;
      press = { target, x: clientX };
      // What is selected, also since the box was left, would be dragged away as a text.
      if (isTypedAnew(target) && button === 0 && !shiftKey) getSelection()?.empty();
    };
    const end = ({ target, button, clientX }: MouseEvent) => {
      // The hand may slip or drag past the edge of the box.
      const box = press.target === document.activeElement ? press.target : target;
      if (!isTypedAnew(box)) return;
      inHand = box;
      if (box === before) return;
      const isMarked = box.selectionStart !== box.selectionEnd;
      if (!isMarked || (button === 0 && Math.abs(clientX - press.x) <= SHAKE_PX)) box.select();
    };
    const type = ({ target }: Event) => {
      inHand = target;
      before = target;
    };
    const forget = () => {
      inHand = null;
      before = null;
    };
    const leave = ({ target }: FocusEvent) => {
      queueMicrotask(() => {
        // What was begun in it waits while another window is in front, or where the box gets the keyboard straight back.
        if (target !== document.activeElement || isWhole(target)) forget();
      });
    };

    const ended = new AbortController();
    const options = { capture: true, signal: ended.signal };
    window.addEventListener('mousedown', begin, options);
    // No click comes when the page moved under the press, to bring the whole box into view; from its name only that does.
    window.addEventListener('mouseup', end, options);
    window.addEventListener('click', end, options);
    // What is pasted from its menu is typed, too.
    window.addEventListener('contextmenu', (event) => event.button === 2 && end(event), options);
    window.addEventListener('input', type, options);
    window.addEventListener('focusout', leave, options);
    // It calls the typing off.
    window.addEventListener('keydown', ({ key }) => key === 'Escape' && forget(), options);
    return () => ended.abort();
  }, []);
}

export function isTypedAnew(target: EventTarget | null): target is HTMLInputElement {
  return target instanceof HTMLInputElement && target.matches(TYPED_ANEW);
}

function isWhole(target: EventTarget | null): boolean {
  return isTypedAnew(target) && target.selectionStart === 0 && target.selectionEnd === target.value.length;
}
