/*
 * Listens on the window for two shortcuts at once: actionFor turns a key press into the name of a
 * handler, and the listener calls the handler of that name from the latest props, kept in a ref so
 * that it is added only once.
 */
import { useEffect, useRef } from 'react';

type Shortcuts = { onPreviousPage: () => void; onFind: () => void };

/** Ctrl+Tab and Ctrl+F, caught before any control sees them. A modal dialog holds them back. */
export function useShortcuts(shortcuts: Shortcuts): void {
  const latest = useRef(shortcuts);
  useEffect(() => {
    latest.current = shortcuts;
  });

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent): void => {
      const action = actionFor(event);
      if (action === null) return;
      event.preventDefault();
      if (document.querySelector('[aria-modal="true"]') === null) latest.current[action]();
    };
    window.addEventListener('keydown', onKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true });
  }, []);
}

/**
 * Null leaves the key to the browser and the page. Shift is not looked at, so Ctrl+Shift+Tab
 * counts as well, and a capital F from Caps Lock still finds.
 */
function actionFor({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): keyof Shortcuts | null {
  if (altKey) return null;
  if (key === 'Tab' && ctrlKey && !metaKey) return 'onPreviousPage';
  if (key.toLowerCase() === 'f' && (ctrlKey || metaKey)) return 'onFind';
  return null;
}
