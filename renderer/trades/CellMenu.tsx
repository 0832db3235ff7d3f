import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { classNames } from '../kit/controls/classNames';
import menuStyles from '../kit/controls/Menu.module.css';
import { showOnTop } from '../kit/controls/showOnTop';
import { useMenu } from '../kit/controls/useMenu';
import styles from './CellMenu.module.css';
import { EmptyMark } from './emptyAsLine';

type CellMenuProps = {
  /** The cell's text; the empty text shows as a mark. */
  label: string;
  title: string;
  /** The menu's name for screen readers. */
  name: string;
  muted?: boolean;
  children: (close: () => void) => ReactNode;
};

/** A table cell that reads as plain text and opens a menu under it. */
export function CellMenu({ label, title, name, muted = false, children }: CellMenuProps) {
  const cell = useRef<HTMLSpanElement>(null);
  const [open, setOpen] = useState(false);
  const { close, handlers } = useMenu({
    holder: cell,
    returnTo: () => buttonOf(cell),
    onClose: () => setOpen(false),
    isOpen: open,
  });

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keeps clicks from the row behind and moves the focus inside
    // biome-ignore lint/a11y/useKeyWithClickEvents: it takes no click of its own
    <span ref={cell} onClick={(event) => event.stopPropagation()} {...handlers}>
      <button
        type="button"
        className={classNames(styles.cell, muted && 'muted')}
        title={title}
        aria-haspopup="menu"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      >
        {label || <EmptyMark />}
      </button>
      {open && (
        <CellMenuPanel cell={cell} name={name} onClose={close}>
          {children(close)}
        </CellMenuPanel>
      )}
    </span>
  );
}

type CellMenuPanelProps = {
  cell: RefObject<HTMLElement | null>;
  name: string;
  onClose: () => void;
  children: ReactNode;
};

const GAP = 4;
const WINDOW_MARGIN = 8;

function CellMenuPanel({ cell, name, onClose, children }: CellMenuPanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<CSSProperties>({});
  useScrollOutside(panel, onClose);

  useLayoutEffect(() => {
    const button = buttonOf(cell);
    if (!panel.current || !button) return;
    showOnTop(panel.current);
    setPlace(placeUnder(button, panel.current));
  }, [cell]);

  return (
    <div
      ref={panel}
      popover="manual"
      role="menu"
      aria-label={name}
      className={classNames(menuStyles.menu, styles.panel)}
      style={place}
    >
      {children}
    </div>
  );
}

function buttonOf(cell: RefObject<HTMLElement | null>): HTMLElement | null | undefined {
  return cell.current?.querySelector('button');
}

/** Under the cell, or above it where the window ends, and never past the window's right edge. */
function placeUnder(button: HTMLElement, panel: HTMLElement): CSSProperties {
  const { left, top, bottom } = button.getBoundingClientRect();
  const { width, height } = panel.getBoundingClientRect();
  const fitsBelow = bottom + GAP + height <= window.innerHeight - WINDOW_MARGIN;
  return {
    left: Math.min(left, window.innerWidth - width - WINDOW_MARGIN),
    top: fitsBelow ? bottom + GAP : top - GAP - height,
  };
}

function useScrollOutside(panel: RefObject<HTMLElement | null>, onScroll: () => void): void {
  const latest = useRef(onScroll);
  useEffect(() => {
    latest.current = onScroll;
  });

  useEffect(() => {
    const check = (event: Event) => {
      if (event.target instanceof Node && !panel.current?.contains(event.target)) latest.current();
    };
    document.addEventListener('scroll', check, true);
    return () => document.removeEventListener('scroll', check, true);
  }, [panel]);
}
