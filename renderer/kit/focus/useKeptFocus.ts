import { useEffect } from 'react';
import { lastKeyboard } from './lastKeyboard';

/** When what has the keyboard goes, as the row of a deleted thing does, its place has it next. */
export function useKeptFocus(): void {
  useEffect(() => {
    const observer = new MutationObserver(() => {
      const last = lastKeyboard();
      if (last.element === null || last.element.isConnected) return;
      // What closes may still give it back, and whoever changed the page may have a place of its own in mind.
      setTimeout(() => {
        if (document.activeElement === document.body && lastKeyboard() === last) last.giveToPlace();
      });
    });
    observer.observe(document.body, { childList: true, subtree: true });
    return () => observer.disconnect();
  }, []);
}
