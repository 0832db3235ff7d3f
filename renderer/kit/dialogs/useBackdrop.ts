import { type MouseEvent, type PointerEvent, useRef } from 'react';

/**
 * Handlers for a backdrop that closes what stands on it. A press that began inside counts as inside: selecting text in
 * a box and letting go outside fires a click on the backdrop.
 */
export function useBackdrop(onClose: (() => void) | undefined) {
  const began = useRef(false);
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      began.current = event.target === event.currentTarget;
    },
    onClick(event: MouseEvent<HTMLElement>) {
      // The page behind is this element's parent for React, and must not take the click for its own.
      event.stopPropagation();
      if (began.current && event.target === event.currentTarget) onClose?.();
      began.current = false;
    },
  };
}
