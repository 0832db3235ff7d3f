import { useCallback, useEffect, useRef, useState } from 'react';
import { scrollMotion } from '../kit/display/lessMotion';
import { focusPlace } from '../kit/focus/focusPlace';

/** The part of the page with the accounts. */
export const ACCOUNTS_ID = 'prop-accounts';

const SCROLL_MS = 350;

/** Leads to the accounts further down, and marks them for a moment on arrival. */
export function useAccountsJump() {
  const [arrived, setArrived] = useState(false);
  const timer = useRef(0);
  useEffect(() => () => window.clearTimeout(timer.current), []);

  const jump = useCallback(() => {
    const accounts = document.getElementById(ACCOUNTS_ID);
    if (!accounts) return;
    accounts.scrollIntoView({ block: 'start', behavior: scrollMotion() });
    // Or the next Tab would lead back to the top.
    focusPlace(accounts);
    setArrived(false);
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setArrived(true), SCROLL_MS);
  }, []);
  return { jump, arrived, onShown: () => setArrived(false) };
}
