import type { ReactNode } from 'react';
import { CutText } from '../rows/CutText';
import { classNames } from '../styles/classNames';
import styles from './Menu.module.css';

type DropdownOptionProps = {
  selected: boolean;
  onSelect: () => void;
  /** One of several that can be ticked together. */
  multi?: boolean;
  children: ReactNode;
};

/** One choice in a `Dropdown`'s panel, which stays open unless the caller closes it. */
export function DropdownOption({ selected, onSelect, multi = false, children }: DropdownOptionProps) {
  return (
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: both menu-item roles can be checked
    <button
      type="button"
      role={multi ? 'menuitemcheckbox' : 'menuitemradio'}
      aria-checked={selected}
      className={classNames(styles.item, selected && !multi && styles.chosen)}
      onClick={onSelect}
    >
      {multi && <input type="checkbox" checked={selected} readOnly inert />}
      {typeof children === 'string' ? <CutText>{children}</CutText> : children}
    </button>
  );
}
