/*
 * Ties one shortcut from a table of key tests to an action, through a keydown listener on the
 * window that lives as long as the component using it.
 */
import { useEffect, useRef } from 'react';
import { shortcutKey } from '../../shared/values/shortcutKey';

const SHORTCUTS = {
  previousPage: ({ key, ctrlKey, metaKey }: KeyboardEvent) => key === 'Tab' && ctrlKey && !metaKey,
  find: (event: KeyboardEvent) => (event.ctrlKey || event.metaKey) && shortcutKey(event) === 'f',
};

/** Ctrl+Tab or Ctrl+F, caught before any control sees it. A modal dialog holds it back. */
export function useShortcut(shortcut: keyof typeof SHORTCUTS, action: () => void): void {
  // The ref is refilled after every render, so the listener runs the newest action without being
  // taken off and added again each time.
  const latest = useRef(action);
  useEffect(() => {
    latest.current = action;
  });

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent): void => {
      if (event.altKey || !SHORTCUTS[shortcut](event)) return;
      // Comes before the dialog test, so the browser's own answer to the key is held back even
      // when the action is.
      event.preventDefault();
      if (document.querySelector('[aria-modal="true"]') === null) latest.current();
    };
    window.addEventListener('keydown', onKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true });
  }, [shortcut]);
}
