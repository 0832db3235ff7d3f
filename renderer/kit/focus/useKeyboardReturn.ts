import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { KeyboardPlace } from './keyboardPlace';
import { giveBackLater, lastKeyboard } from './lastKeyboard';

/** Where the keyboard goes on from, when what opened has been stepped away from its opener. */
export type ReturnTo = () => HTMLElement | null | undefined;

/** What opened the dialog that closed last. */
let lastOpener: KeyboardPlace | null = null;

/** Gives the keyboard back to what opened the component, when it closes with the keyboard in it. Answers the opener. */
export function useKeyboardReturn(returnTo?: ReturnTo): KeyboardPlace {
  const latest = useRef(returnTo);
  useEffect(() => {
    latest.current = returnTo;
  });

  // While drawing, since something inside may take the focus before the effect runs.
  const [before] = useState(lastKeyboard);
  useLayoutEffect(() => {
    const { element } = before;
    // A dialog that this one takes the place of is gone by now, and hands on what opened it.
    const isSuccessor = element && !element.isConnected && element.closest('[role="dialog"]');
    const opener = (isSuccessor && lastOpener) || before;
    return () => {
      lastOpener = opener;
      giveBackLater({
        giveBack() {
          const home = latest.current?.();
          if (home) home.focus({ preventScroll: true });
          else opener.giveBack();
        },
      });
    };
  }, [before]);
  return before;
}
