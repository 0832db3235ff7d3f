import type { MouseEvent } from 'react';

/** What had the keyboard when the mouse went down. */
let before: Element | null = null;
const note = (): void => {
  before = document.activeElement;
};
globalThis.addEventListener?.('pointerdown', note, true);

/**
 * For the `onClick` of a box whose short number is typed anew, not mended: the press that brings the keyboard there, on
 * the box or on its name, selects the whole number as the Tab key does, also when the hand shakes. A further press places
 * the caret, also one that comes back from another window.
 */
export function selectOnPress({ currentTarget }: MouseEvent<HTMLInputElement>): void {
  if (currentTarget !== before) currentTarget.select();
}
