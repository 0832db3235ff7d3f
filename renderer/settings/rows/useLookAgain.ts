import { useEffect } from 'react';

const REFRESH_MS = 5000;

/** Asks again and again while a folder is missing: a drive that was asleep or unplugged answers later. */
export function useLookAgain(isMissing: boolean, reload: () => void): void {
  useEffect(() => {
    if (!isMissing) return;
    const timer = setInterval(reload, REFRESH_MS);
    return () => clearInterval(timer);
  }, [isMissing, reload]);
}
