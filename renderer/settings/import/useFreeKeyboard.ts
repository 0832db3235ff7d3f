import { useEffect, useState } from 'react';

const LOOK_MS = 250;

/**
 * For a dialog that opens by itself: true from the first moment on when nobody can be typing and no picture fills the
 * window.
 */
export function useFreeKeyboard(wanted: boolean): boolean {
  const [isFree, setFree] = useState(false);
  useEffect(() => {
    if (!wanted) return;
    const look = () => {
      if (isTyping() || document.querySelector('[data-picture]')) return;
      clearInterval(timer);
      setFree(true);
    };
    const timer = setInterval(look, LOOK_MS);
    look();
    return () => {
      clearInterval(timer);
      setFree(false);
    };
  }, [wanted]);
  return wanted && isFree;
}

/** A pause may be a thought: as long as a text box has the keyboard, the next key is meant for it. */
function isTyping(): boolean {
  return document.hasFocus() && document.activeElement?.matches(':read-write') === true;
}
