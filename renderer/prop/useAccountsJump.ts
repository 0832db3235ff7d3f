import { useCallback, useEffect, useRef, useState } from 'react';

/** The part of the page with the accounts. */
export const ACCOUNTS_ID = 'prop-accounts';

const SCROLL_MS = 350;

/** Leads to the accounts further down, and marks them for a moment on arrival. */
export function useAccountsJump() {
  const [arrived, setArrived] = useState(false);
  const timer = useRef(0);
  useEffect(() => () => window.clearTimeout(timer.current), []);

  const jump = useCallback(() => {
    const calm = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
    document.getElementById(ACCOUNTS_ID)?.scrollIntoView({ block: 'start', behavior: calm ? 'auto' : 'smooth' });
    setArrived(false);
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setArrived(true), SCROLL_MS);
  }, []);
  return { jump, arrived, onShown: () => setArrived(false) };
}
