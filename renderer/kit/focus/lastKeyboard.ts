import { type KeyboardPlace, keyboardPlace } from './keyboardPlace';

let last = keyboardPlace(null);
/** What gets the keyboard next: it has left one thing and not yet reached the other. */
let next: EventTarget | null = null;
const note = (): void => {
  last = keyboardPlace(document.activeElement);
  next = null;
};
globalThis.addEventListener?.('focusin', note, true);
globalThis.addEventListener?.(
  'focusout',
  ({ relatedTarget }) => {
    next = relatedTarget;
  },
  true,
);
// A press on what takes no focus leaves nothing to go back to.
globalThis.addEventListener?.('click', note, true);

/**
 * What has the keyboard, or had it last when nothing has it now: a button that is disabled or goes when it is pressed
 * has lost it soon after.
 */
export function lastKeyboard(): KeyboardPlace {
  return last;
}

/** For what closes: gives the keyboard back to what had it before, unless it is elsewhere by then. */
export function giveBackLater(before: Pick<KeyboardPlace, 'giveBack'>): void {
  // Once it has gone, and what it covered can be reached again.
  queueMicrotask(() => {
    if (document.activeElement === document.body && !next) before.giveBack();
  });
}
