import type { ReactNode, RefObject } from 'react';
import { classNames } from '../../kit/controls/classNames';
import { useKeyLayer } from '../../kit/controls/keyStack';
import styles from './SidePanel.module.css';
import { MIN_PANEL_WIDTH, type PanelWidth } from './usePanelWidth';

type SidePanelProps = {
  panel: RefObject<HTMLElement | null>;
  /** Left out where the host gives the panel its width. */
  sizing?: PanelWidth;
  onClose: () => void;
  onPrevious?: () => void;
  onNext?: () => void;
  children: ReactNode;
};

/** The panel beside a list of trades. */
export function SidePanel({ panel, sizing, onClose, onPrevious, onNext, children }: SidePanelProps) {
  useKeyLayer({ onEscape: onClose, steps: { onPrevious, onNext } });
  return (
    <section
      ref={panel}
      aria-label="Trade details"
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
