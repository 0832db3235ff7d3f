import { type FocusEvent, type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { moveByArrow } from './moveByArrow';

/**
 * Makes the many buttons of a chart one stop for the Tab key, at first the last of them; the arrow keys lead on from
 * there. The answer is for the element around them, and the buttons have no `tabIndex` of their own.
 */
export function useOneStop<Group extends HTMLElement>() {
  const group = useRef<Group>(null);
  const stop = useRef<HTMLButtonElement | null>(null);
  const mark = () => {
    const buttons = [...(group.current?.querySelectorAll('button') ?? [])];
    if (!stop.current || !buttons.includes(stop.current)) stop.current = buttons.at(-1) ?? null;
    for (const button of buttons) button.tabIndex = button === stop.current ? 0 : -1;
  };
  // After every drawing, which may bring and take buttons.
  useLayoutEffect(mark);

  return {
    ref: group,
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => moveByArrow(event),
    onFocus({ target }: FocusEvent) {
      if (!(target instanceof HTMLButtonElement)) return;
      stop.current = target;
      mark();
    },
  };
}
