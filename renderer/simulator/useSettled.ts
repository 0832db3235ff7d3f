import { startTransition, useEffect, useState } from 'react';
import { takesText } from '../kit/focus/keyStack';

const TYPING_PAUSE_MS = 300;

/**
 * The value for long calculations: it waits until the trader stops typing, and follows anything else at once. What it
 * leads to is drawn between clicks and keys, not before them.
 */
export function useSettled<Value>(value: Value): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const follow = () => startTransition(() => setSettled(() => value));
    if (!takesText(document.activeElement)) {
      follow();
      return;
    }
    const timer = window.setTimeout(follow, TYPING_PAUSE_MS);
    return () => window.clearTimeout(timer);
  }, [value]);
  return useUnlessEqual(settled);
}

/** Holds a record as long as the next ones say the same, so that nothing is worked out twice. */
export function useUnlessEqual<Value>(value: Value): Value {
  const [held, setHeld] = useState(value);
  if (held === value || JSON.stringify(held) === JSON.stringify(value)) return held;
  setHeld(() => value);
  return value;
}
