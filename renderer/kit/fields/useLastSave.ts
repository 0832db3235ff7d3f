import { useEffect, useRef } from 'react';

/** Saves what is typed when its field goes: a page that is left by a key takes its fields away without a blur. */
export function useLastSave(save: () => unknown): void {
  const latest = useRef(save);
  useEffect(() => {
    latest.current = save;
  });

  useEffect(() => {
    const saveLast = () => void latest.current();
    window.addEventListener('pagehide', saveLast);
    return () => {
      window.removeEventListener('pagehide', saveLast);
      saveLast();
    };
  }, []);
}
