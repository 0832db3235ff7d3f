import { useEffect } from 'react';
import { lastKeyboard } from './lastKeyboard';

/** When what has the keyboard goes or is disabled, as the row of a deleted thing does, its place has it next. */
export function useKeptFocus(): void {
  useEffect(() => {
    const observer = new MutationObserver(() => {
      const last = lastKeyboard();
      const { element } = last;
      if (element === null || (element.isConnected && !element.matches(':disabled'))) return;
      // What closes may still give it back, and whoever changed the page may have a place of its own in mind.
      setTimeout(() => {
        // A disabled one keeps it until the next drawing.
        const isElsewhere = document.activeElement !== document.body && document.activeElement !== element;
        if (!isElsewhere && lastKeyboard() === last) last.giveToPlace();
      });
    });
    observer.observe(document.body, { childList: true, subtree: true, attributeFilter: ['disabled'] });
    return () => observer.disconnect();
  }, []);
}
