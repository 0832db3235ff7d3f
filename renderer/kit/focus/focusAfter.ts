import type { RefObject } from 'react';
import { flushSync } from 'react-dom';

/** For a change that takes away what has the keyboard: hands it on to what stands there afterwards. */
export function focusAfter(change: () => void, next: RefObject<HTMLElement | null>): void {
  flushSync(change);
  next.current?.focus({ preventScroll: true });
}
