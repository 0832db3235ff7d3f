import { type ReactNode, type RefObject, useEffect } from 'react';
import { focusWindow } from '../../kit/focus/focusWindow';
import { useKeyLayer } from '../../kit/focus/keyStack';
import { lastKeyboard } from '../../kit/focus/lastKeyboard';
import { useEndOfSteps } from '../../kit/focus/useEndOfSteps';
import { type ReturnTo, useKeyboardReturn } from '../../kit/focus/useKeyboardReturn';
import { classNames } from '../../kit/styles/classNames';
import styles from './SidePanel.module.css';
import { MIN_PANEL_WIDTH, type PanelWidth } from './usePanelWidth';

type SidePanelProps = {
  panel: RefObject<HTMLElement | null>;
  tradeId: number;
  /** Left out where the host gives the panel its width. */
  sizing?: PanelWidth;
  onClose: () => void;
  returnTo: ReturnTo;
  onPrevious?: () => void;
  onNext?: () => void;
  children: ReactNode;
};

/** As the pop-up is called. */
const LABEL = 'Trade details';

/** The panel beside a list of trades. */
export function SidePanel({ panel, tradeId, sizing, onClose, returnTo, onPrevious, onNext, children }: SidePanelProps) {
  useKeyLayer({ onEscape: onClose, steps: { onPrevious, onNext } });
  usePanelFocus(panel, tradeId, returnTo);
  useEndOfSteps(panel, { onPrevious, onNext });
  return (
    <section
      ref={panel}
      tabIndex={-1}
      aria-label={LABEL}
      className={classNames('card', styles.panel, sizing?.isManual && styles.manual)}
      style={sizing?.isManual ? { width: sizing.width } : undefined}
    >
      {sizing && (
        // biome-ignore lint/a11y/useSemanticElements: a line to drag has no element of its own
        <div
          role="separator"
          tabIndex={0}
          aria-orientation="vertical"
          aria-label="Drag to resize the panel"
          aria-valuenow={sizing.width}
          aria-valuemin={MIN_PANEL_WIDTH}
          title="Drag to resize"
          className={styles.handle}
          {...sizing.handle}
        />
      )}
      {children}
    </section>
  );
}

/** Who opens a trade from its row by key goes on in the panel, past the rest of the table, and back when it closes. */
function usePanelFocus(panel: RefObject<HTMLElement | null>, tradeId: number, returnTo: ReturnTo): void {
  useKeyboardReturn(returnTo);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another trade may be opened while the panel stands
  useEffect(() => {
    const isFromRow = document.activeElement?.matches('tr:focus-visible');
    // What it takes the place of had the keyboard: the pop-up, or the panel of the trade before.
    const before = lastKeyboard().element?.closest(`[aria-label="${LABEL}"]`);
    const isSuccessor = before && document.activeElement === document.body;
    if (panel.current && (isFromRow || isSuccessor)) focusWindow(panel.current);
  }, [panel, tradeId]);
}
