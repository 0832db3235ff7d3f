/*
 * Moves the focus among a menu's enabled items, going round at both ends.
 */
import type { KeyboardEvent } from 'react';
import { takesText } from '../focus/keyStack';

/** Moves the focus through a menu's items: for the `onKeyDown` of the element around them. */
export function moveThroughMenu(event: KeyboardEvent<HTMLElement>): void {
  if (event.defaultPrevented || takesText(event.target)) return;
  const items = [...event.currentTarget.querySelectorAll<HTMLElement>('[role^="menuitem"]:not(:disabled)')];
  const now = document.activeElement instanceof HTMLElement ? items.indexOf(document.activeElement) : -1;
  // With three items, down from the last gives 3 % 3 = 0. Without a focused item `now` is -1, so
  // down starts at the first and up at the last.
  const places: Record<string, number | undefined> = {
    ArrowDown: (now + 1) % items.length,
    ArrowUp: now <= 0 ? items.length - 1 : now - 1,
    Home: 0,
    End: items.length - 1,
  };
  // Other keys and an empty menu find no item and stay with the browser.
  const next = items[places[event.key] ?? -1];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
