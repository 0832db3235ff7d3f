import { useEffect, useRef, useState } from 'react';
import { HAND_REST } from '../../kit/buttons/handRest';

const LOOK_MS = 250;

/**
 * For a dialog that opens by itself: true from the first moment on when nobody can be typing or pressing something, and
 * no picture fills the window.
 */
export function useFreeHands(wanted: boolean): boolean {
  const [isFree, setFree] = useState(false);
  const pressedAt = useRef(Number.NEGATIVE_INFINITY);

  useEffect(() => {
    const notePress = ({ timeStamp }: PointerEvent) => {
      pressedAt.current = timeStamp;
    };
    window.addEventListener('pointerdown', notePress, true);
    window.addEventListener('pointerup', notePress, true);
    return () => {
      window.removeEventListener('pointerdown', notePress, true);
      window.removeEventListener('pointerup', notePress, true);
    };
  }, []);

  useEffect(() => {
    if (!wanted) return;
    const look = () => {
      if (isTyping() || isPressing(pressedAt.current) || document.querySelector('[data-picture]')) return;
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

/** A press that ends on the dialog is lost, and the one after it would answer what nobody has read. */
function isPressing(pressedAt: number): boolean {
  return document.querySelector(':active') !== null || performance.now() - pressedAt < HAND_REST;
}
