/*
 * Draws a button that opens and shuts a panel, and keeps the open state itself. That state goes to
 * `useMenu`, which gives back the handlers for the holder around both parts and the `close` that
 * is passed to the content. The panel is in the page only while open, so its content is mounted
 * afresh at each opening and loses its own state at each closing.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { CutText } from './CutText';
import { classNames } from './classNames';
import styles from './Dropdown.module.css';
import menuStyles from './Menu.module.css';
import { showOnTop } from './showOnTop';
import { useMenu } from './useMenu';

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
  /**
   * Called while drawing the open panel; an item that should shut the panel calls `close` itself.
   */
  children: (close: () => void) => ReactNode;
};

/** A button with a panel that stays open until a press outside, Escape, or its content closes it. */
export function Dropdown(props: DropdownProps) {
  // `name` and `title` also name the panel, in that order; a label that is plain text serves when
  // both are left out.
  const { label, active = false, placement = 'down', align = 'start', chevron = true, title, name, children } = props;
  const { buttonClassName = 'filter-button' } = props;
  const [isOpen, setOpen] = useState(false);
  const holder = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const { close, handlers } = useMenu({
    holder,
    // A function rather than the element, since the ref is still empty during the first render.
    returnTo: () => button.current,
    onClose: () => setOpen(false),
    isOpen,
  });

  return (
    <div ref={holder} className={styles.dropdown} {...handlers}>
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
        {typeof label === 'string' ? <CutText>{label}</CutText> : label}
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
