import { type MouseEvent, type PointerEvent, useRef } from 'react';
import { hasClosed } from '../focus/usePressOutside';

/**
 * Handlers for a backdrop that closes what stands on it. A press that began inside counts as inside: selecting text in
 * a box and letting go outside fires a click on the backdrop. One that closes an open list closes that alone.
 */
export function useBackdrop(onClose: (() => void) | undefined) {
  const began = useRef(false);
  return {
    onPointerDown({ target, currentTarget, nativeEvent }: PointerEvent<HTMLElement>) {
      // The browser doesn't tell whether the list of its own that a field has is open.
      const closesList = hasClosed(nativeEvent) || document.activeElement?.matches('[list]');
      began.current = onClose !== undefined && target === currentTarget && !closesList;
    },
    onMouseDown(event: MouseEvent<HTMLElement>) {
      if (event.target !== event.currentTarget || began.current) return;
      // The keyboard would go on in the page behind.
      event.preventDefault();
      event.currentTarget.querySelector<HTMLElement>('[role="dialog"]')?.focus({ preventScroll: true });
    },
    onClick(event: MouseEvent<HTMLElement>) {
      // The page behind is this element's parent for React, and must not take the click for its own.
      event.stopPropagation();
      if (began.current && event.target === event.currentTarget) onClose?.();
      began.current = false;
    },
  };
}
