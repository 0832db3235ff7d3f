/*
 * Draws a menu button for one page and leaves the navigation to `onOpen`. The label is set as
 * `aria-label` in both forms, because a collapsed button holds just an icon that screen readers
 * skip.
 */
import type { PageInfo } from '../../journal/pages';
import styles from './PageLink.module.css';

type PageLinkProps = { page: PageInfo; active: boolean; collapsed: boolean; className?: string; onOpen: () => void };

/** One page in the menu. Collapsed, its name shows only as a tip. */
export function PageLink({ page, active, collapsed, className = '', onOpen }: PageLinkProps) {
  const { icon: Icon, label } = page;
  return (
    <button
      type="button"
      className={`${styles.link} ${className}`}
      aria-current={active ? 'page' : undefined}
      aria-label={label}
      title={collapsed ? label : undefined}
      onClick={onOpen}
    >
      <Icon aria-hidden="true" />
      {!collapsed && <span>{label}</span>}
    </button>
  );
}
