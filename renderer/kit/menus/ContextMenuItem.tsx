import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import styles from './Menu.module.css';

type ContextMenuItemProps = {
  onSelect: () => void;
  disabled?: boolean;
  /** Its hover text; says of a disabled item why it can't be chosen. */
  title?: string;
  icon?: LucideIcon;
  /** A small second line. */
  note?: string;
  children: ReactNode;
};

/** One action in a `ContextMenu`, or in the panel of a `Dropdown` that holds actions. */
export function ContextMenuItem(props: ContextMenuItemProps) {
  const { onSelect, disabled = false, title, icon: Icon, note, children } = props;
  return (
    <button type="button" role="menuitem" disabled={disabled} title={title} className={styles.item} onClick={onSelect}>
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
