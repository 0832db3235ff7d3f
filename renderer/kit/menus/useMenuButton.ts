import { useRef, useState } from 'react';
import { useMenu } from './useMenu';

/** A button that opens and closes a menu. The holder is the element around both and wears the handlers. */
export function useMenuButton<Holder extends HTMLElement = HTMLDivElement>() {
  const [isOpen, setOpen] = useState(false);
  const holder = useRef<Holder>(null);
  const button = useRef<HTMLButtonElement>(null);
  const { close, handlers } = useMenu({
    holder,
    returnTo: () => button.current,
    onClose: () => setOpen(false),
    isOpen,
  });
  const buttonProps = {
    ref: button,
    'aria-haspopup': 'menu',
    'aria-expanded': isOpen,
    onClick: () => setOpen(!isOpen),
  } as const;
  return { isOpen, close, holder, handlers, buttonProps };
}
