/*
 * Shows a menu at a given point, takes the focus into it and gives it back when the menu goes.
 * `useMenu` brings the item keys and the usual ways of closing; Tab, scrolling and resizing are
 * added here.
 */
import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { showOnTop } from '../dialogs/showOnTop';
import { classNames } from '../styles/classNames';
import styles from './ContextMenu.module.css';
import menuStyles from './Menu.module.css';
import { useMenu } from './useMenu';

type ContextMenuProps = { x: number; y: number; onClose: () => void; children: ReactNode };

/** A menu at the pointer. Its items close it themselves, by what their action does. */
export function ContextMenu({ x, y, onClose, children }: ContextMenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  const before = useRef<HTMLElement>(null);
  const { close, handlers } = useMenu({ holder: menu, returnTo: () => before.current, onClose });

  // The window listeners are added once, but `close` is new at each render, so they reach it
  // through this ref.
  const latest = useRef(close);
  useEffect(() => {
    latest.current = close;
  });
  useEffect(() => {
    const element = menu.current;
    if (!element) return;
    // A hidden popover can't take the focus, so it is shown first; the element focused until now
    // must be noted before the menu takes over.
    showOnTop(element);
    if (document.activeElement instanceof HTMLElement) before.current = document.activeElement;
    element.focus({ preventScroll: true });

    const closeNow = () => latest.current();
    // Scroll events of inner elements don't bubble, so they are caught on the way down.
    window.addEventListener('scroll', closeNow, true);
    window.addEventListener('resize', closeNow);
    return () => {
      window.removeEventListener('scroll', closeNow, true);
      window.removeEventListener('resize', closeNow);
      // An item's action took the menu away with the focus still in it.
      const isLost = document.activeElement === null || document.activeElement === document.body;
      if (isLost && before.current?.isConnected) before.current.focus({ preventScroll: true });
    };
  }, []);

  return (
    <div
      ref={menu}
      popover="manual"
      role="menu"
      tabIndex={-1}
      className={classNames(menuStyles.menu, styles.menu)}
      style={{ left: x, top: y }}
      {...handlers}
      onKeyDown={(event: KeyboardEvent<HTMLElement>) => {
        // The key isn't cancelled: `close` puts the focus back, and the browser then tabs on from
        // there.
        if (event.key === 'Tab') close();
        else handlers?.onKeyDown(event);
      }}
    >
      {children}
    </div>
  );
}
