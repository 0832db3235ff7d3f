import { ChevronDown } from 'lucide-react';
import { type FocusEvent, type ReactNode, useRef, useState } from 'react';
import { classNames } from './classNames';
import styles from './Dropdown.module.css';
import { useKeyLayer } from './keyStack';
import menuStyles from './Menu.module.css';
import { moveThroughMenu } from './menuKeys';
import { showOnTop } from './showOnTop';
import { usePressOutside } from './usePressOutside';

export type DropdownProps = {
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
  children: (close: () => void) => ReactNode;
};

/** A button with a panel that stays open until a press outside, Escape, or its content closes it. */
export function Dropdown(props: DropdownProps) {
  const { label, active = false, placement = 'down', align = 'start', chevron = true, title, name, children } = props;
  const { buttonClassName = 'filter-button' } = props;
  const [isOpen, setOpen] = useState(false);
  const holder = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const close = () => {
    // The keyboard goes on from the button, not from the top of the page.
    if (holder.current?.contains(document.activeElement)) button.current?.focus();
    setOpen(false);
  };

  usePressOutside(holder, close, isOpen);
  useKeyLayer({ onEscape: close }, isOpen);
  // A dialog that opens takes the focus, and the panel would float above it.
  const closeWhenLeft = ({ relatedTarget }: FocusEvent) => {
    if (relatedTarget instanceof Node && !holder.current?.contains(relatedTarget)) setOpen(false);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only passes the arrow keys on to the items
    <div
      ref={holder}
      className={styles.dropdown}
      onKeyDown={isOpen ? moveThroughMenu : undefined}
      onBlur={closeWhenLeft}
    >
      <button
        ref={button}
        type="button"
        className={classNames(buttonClassName, active && 'active')}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        aria-label={name}
        title={title}
        onClick={() => setOpen(!isOpen)}
      >
        {label}
        {chevron && <ChevronDown className="chevron" aria-hidden />}
      </button>
      {isOpen && (
        <div
          ref={showOnTop}
          popover="manual"
          role="menu"
          aria-label={name ?? title ?? (typeof label === 'string' ? label : undefined)}
          className={classNames(menuStyles.menu, styles.panel, styles[placement], align === 'end' && styles.end)}
        >
          {children(close)}
        </div>
      )}
    </div>
  );
}
