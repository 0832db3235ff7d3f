import type { FocusEvent, KeyboardEvent, RefObject } from 'react';
import { useKeyLayer } from '../focus/keyStack';
import { lastKeyboard } from '../focus/lastKeyboard';
import { usePressOutside } from '../focus/usePressOutside';
import { moveThroughMenu } from './menuKeys';

type OpenMenu = {
  /** Holds the menu, and the button that opened it when there is one. */
  holder: RefObject<HTMLElement | null>;
  /** Where the keyboard goes on from, in place of the top of the page. */
  returnTo: () => HTMLElement | null | undefined;
  onClose: () => void;
  isOpen?: boolean;
};

/**
 * What every menu does while it is open: the arrow keys move through it; a press outside, Escape, leaving it and a
 * dialog that opens over it close it. The handlers are for the holder.
 */
export function useMenu({ holder, returnTo, onClose, isOpen = true }: OpenMenu) {
  const close = () => {
    // Before the menu goes: a field in it still takes in what was typed when it loses the focus.
    if (holder.current?.contains(lastKeyboard().element)) returnTo()?.focus({ preventScroll: true });
    onClose();
  };
  usePressOutside(holder, close, isOpen);
  useKeyLayer({ onEscape: close, isMenu: true }, isOpen);

  const handlers = {
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => moveThroughMenu(event),
    onBlur({ relatedTarget }: FocusEvent) {
      if (relatedTarget instanceof Node && !holder.current?.contains(relatedTarget)) onClose();
    },
  };
  return { close, handlers: isOpen ? handlers : undefined };
}
