import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useRowsWhileOpen } from '../../journal/rowsInUse';
import { showOnTop } from '../../kit/dialogs/showOnTop';
import menuStyles from '../../kit/menus/Menu.module.css';
import { useMenuButton } from '../../kit/menus/useMenuButton';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import styles from './CellMenu.module.css';
import { EmptyMark } from './emptyAsLine';

type CellMenuProps = {
  /** The cell's text; the empty text shows as a mark. */
  label: string;
  title: string;
  /** The menu's name for screen readers. */
  name: string;
  muted?: boolean;
  /** What opens: choices alone are a menu, lists and fields are none. */
  role?: 'menu' | 'dialog';
  children: (close: () => void) => ReactNode;
};

/** A table cell that reads as plain text and opens a menu under it. */
export function CellMenu({ label, title, name, muted = false, role = 'menu', children }: CellMenuProps) {
  const { isOpen, close, holder, handlers, buttonProps } = useMenuButton<HTMLSpanElement>();

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keeps clicks from the row behind and moves the focus inside
    // biome-ignore lint/a11y/useKeyWithClickEvents: it takes no click of its own
    <span ref={holder} onClick={(event) => event.stopPropagation()} {...handlers}>
      <button
        {...buttonProps}
        type="button"
        aria-haspopup={role}
        className={classNames(styles.cell, muted && 'muted')}
        title={title}
      >
        {label ? <CutText>{label}</CutText> : <EmptyMark />}
      </button>
      {isOpen && (
        <CellMenuPanel button={buttonProps.ref} name={name} role={role} onClose={close}>
          {children(close)}
        </CellMenuPanel>
      )}
    </span>
  );
}

type CellMenuPanelProps = {
  button: RefObject<HTMLElement | null>;
  name: string;
  role: 'menu' | 'dialog';
  onClose: () => void;
  children: ReactNode;
};

const GAP = 4;
const WINDOW_MARGIN = 8;

function CellMenuPanel({ button, name, role, onClose, children }: CellMenuPanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<CSSProperties>({});
  useRowsWhileOpen();
  useScrollOutside(panel, onClose);

  useLayoutEffect(() => {
    if (!panel.current || !button.current) return;
    showOnTop(panel.current);
    setPlace(placeUnder(button.current, panel.current));
  }, [button]);

  return (
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: both roles have a name
    <div
      ref={panel}
      popover="manual"
      role={role}
      tabIndex={-1}
      aria-label={name}
      className={classNames(menuStyles.menu, styles.panel)}
      style={place}
    >
      {children}
    </div>
  );
}

/** Under the cell, or above it where that has the room, or more of it; never past the window's edges. */
function placeUnder(button: HTMLElement, panel: HTMLElement): CSSProperties {
  const { left, top, bottom } = button.getBoundingClientRect();
  const { width, height } = panel.getBoundingClientRect();
  const above = top - GAP - WINDOW_MARGIN;
  const below = window.innerHeight - bottom - GAP - WINDOW_MARGIN;
  const opensBelow = below >= Math.min(height, above);
  const room = opensBelow ? below : above;
  return {
    left: Math.min(left, window.innerWidth - width - WINDOW_MARGIN),
    top: opensBelow ? bottom + GAP : top - GAP - Math.min(height, room),
    maxHeight: height > room ? room : undefined,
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
