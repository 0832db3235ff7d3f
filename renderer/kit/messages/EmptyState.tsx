import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from '../styles/classNames';
import styles from './EmptyState.module.css';

type EmptyStateProps = {
  icon: LucideIcon;
  title: string;
  children?: ReactNode;
  /** The one filled button that leads on. */
  action?: ReactNode;
  failed?: boolean;
  className?: string;
};

/** Stands in place of a page or a card's content that has nothing to show. */
export function EmptyState({ icon: Icon, title, children, action, failed = false, className }: EmptyStateProps) {
  return (
    <div className={classNames(styles.empty, failed && styles.failed, className)} role={failed ? 'alert' : undefined}>
      <Icon aria-hidden />
      <h2>{title}</h2>
      {children && <p>{children}</p>}
      {action}
    </div>
  );
}

/** A few words where the content will be, unless it is there before they could be read. */
export function Waiting({ children }: { children: ReactNode }) {
  return (
    <div className={classNames(styles.empty, styles.waiting)} role="status">
      <i className="spinner" />
      <p>{children}</p>
    </div>
  );
}
