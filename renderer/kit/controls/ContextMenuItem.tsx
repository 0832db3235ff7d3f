import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import styles from './Menu.module.css';

export type ContextMenuItemProps = {
  onSelect: () => void;
  disabled?: boolean;
  icon?: LucideIcon;
  /** A small second line. */
  note?: string;
  children: ReactNode;
};

/** One action in a `ContextMenu`, or in the panel of a `Dropdown` that holds actions. */
export function ContextMenuItem({ onSelect, disabled = false, icon: Icon, note, children }: ContextMenuItemProps) {
  return (
    <button type="button" role="menuitem" disabled={disabled} className={styles.item} onClick={onSelect}>
      {Icon && <Icon aria-hidden />}
      {note === undefined ? (
        children
      ) : (
        <span>
          {children}
          <small>{note}</small>
        </span>
      )}
    </button>
  );
}
