import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { showOnTop } from '../dialogs/showOnTop';
import { CutText } from '../rows/CutText';
import { classNames } from '../styles/classNames';
import styles from './Dropdown.module.css';
import menuStyles from './Menu.module.css';
import { useMenuButton } from './useMenuButton';

type DropdownProps = {
  label: ReactNode;
  /** Marks the button: something is chosen that isn't the usual. */
  active?: boolean;
  placement?: 'down' | 'up';
  buttonClassName?: string;
  align?: 'start' | 'end';
  chevron?: boolean;
  title?: string;
  /** The button's name where its label shows no text. */
  name?: string;
  /** What opens: choices alone are a menu; fields, lists and switches are none, and have their choices in one of its own. */
  role?: 'menu' | 'dialog';
  children: (close: () => void) => ReactNode;
};

/** A button with a panel that stays open until a press outside, Escape, or its content closes it. */
export function Dropdown(props: DropdownProps) {
  const { label, active = false, placement = 'down', align = 'start', chevron = true, title, name, children } = props;
  const { buttonClassName = 'filter-button', role = 'menu' } = props;
  const { isOpen, close, holder, handlers, buttonProps } = useMenuButton();

  return (
    <div ref={holder} className={styles.dropdown} {...handlers}>
      <button
        {...buttonProps}
        type="button"
        aria-haspopup={role}
        className={classNames(buttonClassName, active && 'active')}
        aria-label={name}
        title={title}
      >
        {typeof label === 'string' ? <CutText>{label}</CutText> : label}
        {chevron && <ChevronDown className="chevron" aria-hidden />}
      </button>
      {isOpen && (
        // biome-ignore lint/a11y/useAriaPropsSupportedByRole: both roles have a name
        <div
          ref={showOnTop}
          popover="manual"
          role={role}
          tabIndex={-1}
          aria-label={name ?? title ?? (typeof label === 'string' ? label : undefined)}
          className={classNames(menuStyles.menu, styles.panel, styles[placement], align === 'end' && styles.end)}
        >
          {children(close)}
        </div>
      )}
    </div>
  );
}
