import { Check, type LucideIcon, TriangleAlert, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { classNames } from './classNames';
import { IconButton } from './IconButton';
import styles from './Notice.module.css';

export type NoticeProps = {
  ok: boolean;
  onClose?: () => void;
  icon?: LucideIcon;
  children: ReactNode;
};

/** What just happened, at the window's lower edge; several stand above one another. */
export function Notice({ ok, onClose, icon, children }: NoticeProps) {
  const Icon = icon ?? (ok ? Check : TriangleAlert);
  return createPortal(
    <div role={ok ? 'status' : 'alert'} className={classNames(styles.notice, !ok && styles.failed)}>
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
  }
  if (!area.isConnected) document.body.append(area);
  return area;
}
