import { type KeyboardEvent, type PointerEvent, type RefObject, useRef } from 'react';
import { isFiniteNumber, isOneOf } from '../../../shared/values/checks';
import { usePersistentState } from '../../kit/preferences/preferences';

const DEFAULT_PANEL_WIDTH = 380;
/** The narrowest that the panel can be dragged to, and what it always leaves to the table (its sheet too). */
export const MIN_PANEL_WIDTH = 340;
const MIN_TABLE_WIDTH = 360;
const KEY_STEP = 20;

const SIZINGS = ['auto', 'manual'] as const;
type PanelSizing = (typeof SIZINGS)[number];
const isSizing = (value: unknown): value is PanelSizing => isOneOf(value, SIZINGS);

export type PanelWidth = ReturnType<typeof usePanelWidth>;

/** How wide the side panel is: what the table leaves, or what the trader has dragged it to. */
export function usePanelWidth(panel: RefObject<HTMLElement | null>) {
  const [width, setWidth] = usePersistentState('ui.tradePanelWidth', DEFAULT_PANEL_WIDTH, isFiniteNumber);
  const [sizing, setSizing] = usePersistentState<PanelSizing>('ui.tradePanelSizing', 'auto', isSizing);
  const drag = useRef<{ x: number; start: number; width: number | null } | null>(null);

  /** The width shown, which a smaller window may hold below the trader's own. */
  const fix = (): number => {
    const shown = Math.round(panel.current?.getBoundingClientRect().width || width);
    if (sizing === 'auto') {
      setSizing('manual');
      setWidth(shown);
    }
    return shown;
  };
  const within = (wanted: number) => {
    const room = panel.current?.parentElement?.clientWidth ?? window.innerWidth;
    return Math.round(Math.max(MIN_PANEL_WIDTH, Math.min(wanted, room - MIN_TABLE_WIDTH)));
  };

  return {
    width: Math.max(MIN_PANEL_WIDTH, width),
    isManual: sizing === 'manual',
    toggle: () => setSizing(sizing === 'manual' ? 'auto' : 'manual'),
    handle: {
      onPointerDown(event: PointerEvent<HTMLElement>) {
        if (event.button !== 0) return;
        event.preventDefault();
        // The handle keeps the pointer, and with it the cursor, wherever on the page it goes.
        event.currentTarget.setPointerCapture(event.pointerId);
        drag.current = { x: event.clientX, start: fix(), width: null };
      },
      onPointerMove(event: PointerEvent<HTMLElement>) {
        if (!drag.current || !panel.current) return;
        const { x, start, width } = drag.current;
        if (event.clientX === x && width === null) return;
        drag.current.width = within(start + x - event.clientX);
        // Past React, so that no row of the table is drawn again on the way.
        panel.current.style.width = `${drag.current.width}px`;
      },
      onLostPointerCapture() {
        if (drag.current?.width) setWidth(drag.current.width);
        drag.current = null;
      },
      onDoubleClick: () => setSizing('auto'),
      onKeyDown(event: KeyboardEvent) {
        if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
        // Not a step to the next trade.
        event.preventDefault();
        setWidth(within(fix() + (event.key === 'ArrowLeft' ? KEY_STEP : -KEY_STEP)));
      },
    },
  };
}
