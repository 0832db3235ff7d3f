import { type MouseEvent, type PointerEvent, useRef } from 'react';
import { closeBrowserList } from '../fields/browserList';
import { bringsWindow } from '../focus/bringsWindow';
import { hasClosed } from '../focus/usePressOutside';

/**
 * Handlers for a backdrop that closes what stands on it. A press that began inside counts as inside: selecting text in
 * a box and letting go outside fires a click on the backdrop. One that closes an open list or brings the window back
 * does that alone.
 */
export function useBackdrop(onClose: (() => void) | undefined) {
  const began = useRef(false);
  return {
    onPointerDown({ target, currentTarget, nativeEvent }: PointerEvent<HTMLElement>) {
      const isFree = target === currentTarget && !hasClosed(nativeEvent) && !closeBrowserList();
      began.current = isFree && !bringsWindow(nativeEvent) && onClose !== undefined;
    },
    onMouseDown(event: MouseEvent<HTMLElement>) {
      // What stays open keeps the keyboard, which would go on in the page behind.
      if (event.target === event.currentTarget && !began.current) event.preventDefault();
    },
    onClick(event: MouseEvent<HTMLElement>) {
      // The page behind is this element's parent for React, and must not take the click for its own.
      event.stopPropagation();
      if (began.current && event.target === event.currentTarget) onClose?.();
      began.current = false;
    },
  };
}
