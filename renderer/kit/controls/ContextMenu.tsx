/*
 * Shows a menu at a given point for as long as the caller draws it. On mounting it goes on top and
 * takes the focus; Escape, a press outside, scrolling or resizing then calls `onClose`, and
 * unmounting hands the focus back.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import styles from './ContextMenu.module.css';
import { classNames } from './classNames';
import { useKeyLayer } from './keyStack';
import menuStyles from './Menu.module.css';
import { moveThroughMenu } from './menuKeys';
import { showOnTop } from './showOnTop';
import { usePressOutside } from './usePressOutside';

export type ContextMenuProps = { x: number; y: number; onClose: () => void; children: ReactNode };

/** A menu at the pointer. Its items close it themselves, by what their action does. */
export function ContextMenu({ x, y, onClose, children }: ContextMenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  usePressOutside(menu, onClose);
  useKeyLayer({ onEscape: onClose });

  // Holds the newest `onClose`, so that the effect below can run once per mounting; rerunning it
  // for each new callback would move the focus back and forth.
  const latest = useRef(onClose);
  useEffect(() => {
    latest.current = onClose;
  });
  useEffect(() => {
    const element = menu.current;
    if (!element) return;
    showOnTop(element);
    // Read before the menu takes the focus, or it would name the menu itself.
    const before = document.activeElement;
    element.focus({ preventScroll: true });

    const close = () => latest.current();
    // Scroll events of inner elements don't bubble, so only the capture phase brings them to the
    // window.
    window.addEventListener('scroll', close, true);
    window.addEventListener('resize', close);
    return () => {
      window.removeEventListener('scroll', close, true);
      window.removeEventListener('resize', close);
      if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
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
      onKeyDown={moveThroughMenu}
    >
      {children}
    </div>
  );
}
