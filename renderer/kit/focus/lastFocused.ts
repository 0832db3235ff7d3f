let last: Element | null = null;
const note = (): void => {
  last = document.activeElement;
};
globalThis.addEventListener?.('focusin', note, true);
// A press on what takes no focus leaves nothing to go back to.
globalThis.addEventListener?.('click', note, true);

/** What had the keyboard last: a button that is disabled or goes when it is pressed has lost it soon after. */
export function lastFocused(): Element | null {
  return last;
}

/** What has the keyboard, or had it last when nothing has it now. */
export function focusedOrLast(): Element | null {
  return document.activeElement === document.body ? last : document.activeElement;
}
