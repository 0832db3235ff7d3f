import { useEffect } from 'react';

const ASLEEP_MS = 1000;

/** Keeps the keys from doing anything at first: they were meant for what was there before. */
export function useSleepingKeys(active: boolean): void {
  useEffect(() => {
    if (!active) return;
    const drop = (event: KeyboardEvent) => {
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    const wake = () => window.removeEventListener('keydown', drop, true);
    window.addEventListener('keydown', drop, true);
    const timer = setTimeout(wake, ASLEEP_MS);
    return () => {
      clearTimeout(timer);
      wake();
    };
  }, [active]);
}
