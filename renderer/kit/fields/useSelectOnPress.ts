import { useEffect } from 'react';

/** Numbers, and what else is typed anew, not mended: a date, a time, what the program proposes. */
const TYPED_ANEW = 'input:is([inputmode], [data-typed-anew])';

/** Boxes that count while typing: after Enter, or a look at what that has changed, the next number is a new one. */
const AT_ONCE = '[data-at-once]';
const LOOK_MS = 3000;

/** A shaking hand moves less than from one figure to the next. */
const SHAKE_PX = 4;

/**
 * In a box that is typed anew, the press that brings the keyboard selects the whole, as the Tab key does, and so does the
 * first one after the typing has ended. A further press places the caret, also in what was typed since, and dragging marks
 * what it passes. Where each key counts, Enter selects the whole, too.
 */
export function useSelectOnPress(): void {
  useEffect(() => {
    /** What was pressed or typed into since it got the keyboard: now, and when the press began. */
    let inHand: EventTarget | null = null;
    let before: EventTarget | null = null;
    let press: { target: EventTarget | null; x: number } = { target: null, x: 0 };
    let lastKey = '';
    /** When the last key was pressed, if there was one since the box came in hand. */
    let lastKeyAt = Number.POSITIVE_INFINITY;

    const forget = () => {
      inHand = null;
      before = null;
      lastKeyAt = Number.POSITIVE_INFINITY;
    };
    const begin = ({ target, detail, button, shiftKey, clientX, timeStamp }: MouseEvent) => {
      // A double click is one press: it would mark a part of a date.
      if (detail > 1 && target === press.target) return;
      // A press elsewhere ends the typing, also beside a dialog, whose box keeps the keyboard.
      if (target !== inHand || (isAtOnce(target) && timeStamp - lastKeyAt > LOOK_MS)) forget();
      before = inHand;
      press = { target, x: clientX };
      // What is selected, also since the box was left, would be dragged away as a text.
      if (isTypedAnew(target) && button === 0 && !shiftKey) getSelection()?.empty();
    };
    const end = ({ target, button, clientX }: MouseEvent) => {
      // Nobody has pressed the box that has come in the place of another.
      if (press.target instanceof Node && !press.target.isConnected) return;
      // The hand may slip or drag past the edge of the box.
      const box = press.target === document.activeElement ? press.target : target;
      if (!isTypedAnew(box)) return;
      inHand = box;
      if (box === before) return;
      const isMarked = box.selectionStart !== box.selectionEnd;
      if (!isMarked || (button === 0 && Math.abs(clientX - press.x) <= SHAKE_PX)) box.select();
    };
    const type = ({ target, timeStamp }: Event) => {
      inHand = target;
      before = target;
      lastKeyAt = timeStamp;
    };
    const noteKey = ({ target, key, altKey, metaKey, timeStamp }: KeyboardEvent) => {
      lastKey = key;
      // Not in forms, which may refuse it for another box: there the typing goes on.
      if (key === 'Enter' && isAtOnce(target)) target.select();
      // It calls the typing off.
      if (key === 'Escape') forget();
      // The keys that lead to another window type nothing.
      else if (!altKey && !metaKey) lastKeyAt = timeStamp;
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
    window.addEventListener('keydown', noteKey, options);
    // It ends the typing, though not on its way down: its own click on the form's button would then count as a press. One
    // that only takes over the letters of an input method goes down under another name.
    window.addEventListener('keyup', () => lastKey === 'Enter' && forget(), options);
    return () => ended.abort();
  }, []);
}

export function isTypedAnew(target: EventTarget | null): target is HTMLInputElement {
  return target instanceof HTMLInputElement && target.matches(TYPED_ANEW);
}

function isAtOnce(target: EventTarget | null): target is HTMLInputElement {
  return target instanceof HTMLInputElement && target.matches(AT_ONCE);
}

function isWhole(target: EventTarget | null): boolean {
  return isTypedAnew(target) && target.selectionStart === 0 && target.selectionEnd === target.value.length;
}
