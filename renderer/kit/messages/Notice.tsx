import { Check, type LucideIcon, TriangleAlert, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { IconButton } from '../buttons/IconButton';
import { takesText } from '../focus/keyStack';
import { classNames } from '../styles/classNames';
import styles from './Notice.module.css';

type NoticeProps = {
  ok: boolean;
  onClose?: () => void;
  /** Closes it by itself after so many milliseconds. */
  goesAfter?: number;
  icon?: LucideIcon;
  children: ReactNode;
};

/** What just happened, at the window's lower edge; several stand above one another. */
export function Notice({ ok, onClose, goesAfter, icon, children }: NoticeProps) {
  const close = useRef(onClose);
  useEffect(() => {
    close.current = onClose;
  });
  useEffect(() => {
    if (goesAfter === undefined) return;
    const timer = setTimeout(() => close.current?.(), goesAfter);
    return () => clearTimeout(timer);
  }, [goesAfter]);

  const Icon = icon ?? (ok ? Check : TriangleAlert);
  return createPortal(
    <div
      role={ok ? 'status' : 'alert'}
      data-stays={goesAfter === undefined}
      className={classNames(styles.notice, !ok && styles.failed)}
    >
      <Icon aria-hidden />
      <div className={styles.words}>{children}</div>
      {onClose && <IconButton icon={X} label="Close" onClick={onClose} />}
    </div>,
    noticeArea(),
  );
}

let area: HTMLElement | undefined;

/** One place for the notices of all pages, so that none lies on another. */
function noticeArea(): HTMLElement {
  if (!area) {
    area = document.createElement('div');
    area.className = styles.area ?? '';
    new ResizeObserver(makeRoom).observe(area);
  }
  if (!area.isConnected) document.body.append(area);
  return area;
}

/** The page and its dialogs end above a notice that stays until it is closed, or it would cover their last buttons. */
function makeRoom(): void {
  const height = area?.querySelector('[data-stays="true"]') ? area.offsetHeight : 0;
  document.documentElement.style.setProperty('--notices', `${height}px`);
  // It may be about the very text that was typed there; a tick may long be scrolled away, and its table mustn't move.
  const box = document.activeElement;
  if (!(box instanceof HTMLInputElement) || !takesText(box)) return;
  const { top, bottom } = box.getBoundingClientRect();
  if (top < innerHeight && bottom > innerHeight - height) box.scrollIntoView({ block: 'nearest' });
}
