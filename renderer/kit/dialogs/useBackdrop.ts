import { type MouseEvent, type PointerEvent, useRef } from 'react';

/** Where the first click of a running double click landed. */
let firstClicked: EventTarget | null = null;
globalThis.addEventListener?.(
  'click',
  ({ detail, target }) => {
    if (detail <= 1) firstClicked = target;
  },
  true,
);

/**
 * Handlers for a backdrop that closes what stands on it. A press that began inside counts as inside: selecting text in
 * a box and letting go outside fires a click on the backdrop.
 */
export function useBackdrop(onClose: (() => void) | undefined) {
  const began = useRef(false);
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      began.current = event.target === event.currentTarget;
    },
    onClickCapture(event: MouseEvent<HTMLElement>) {
      const { detail, target, currentTarget: backdrop } = event;
      const isHere = (clicked: EventTarget | null) => clicked instanceof Node && backdrop.contains(clicked);
      if (detail < 2 || !isHere(target) || isHere(firstClicked) || isSameButton(firstClicked, target)) return;
      // The second click of a double click on what opened the box was never meant for what lies there now.
      event.preventDefault();
      event.stopPropagation();
    },
    onClick(event: MouseEvent<HTMLElement>) {
      // The page behind is this element's parent for React, and must not take the click for its own.
      event.stopPropagation();
      if (began.current && event.target === event.currentTarget) onClose?.();
      began.current = false;
    },
  };
}

/** A box that is drawn anew at each step takes its step buttons along, which may be pressed again and again. */
function isSameButton(...clicked: (EventTarget | null)[]): boolean {
  const [before, now] = clicked.map((target) => target instanceof Element && target.closest('button')?.ariaLabel);
  return Boolean(now) && before === now;
}
