import { type ReactNode, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useKeyLayer } from '../focus/keyStack';
import { useEndOfSteps } from '../focus/useEndOfSteps';
import type { ReturnTo } from '../focus/useKeyboardReturn';
import { classNames } from '../styles/classNames';
import styles from './CalendarPopup.module.css';
import { DayStep } from './DayStep';
import { useBackdrop } from './useBackdrop';
import { useCoverPage } from './useCoverPage';
import { useModalFocus } from './useModalFocus';

type CalendarPopupProps = {
  /** The dialog's name. */
  label: string;
  onClose: () => void;
  onPrevious?: () => void;
  onNext?: () => void;
  /** Off while a pop-up opened from this one is on top. */
  keysActive?: boolean;
  /** What a step moves by. */
  unit?: string;
  /** As wide as a single trade needs, in place of nearly the whole page area. */
  narrow?: boolean;
  /** For a table: leaves at the sides no more room than the steps need. */
  wide?: boolean;
  /** The content has step buttons of its own, in place of the tall tabs at the sides. */
  ownSteps?: boolean;
  returnTo?: ReturnTo;
  children: ReactNode;
};

/** A large pop-up over the page area, with a step to the neighbour on either side. Menu and top bar stay in use. */
export function CalendarPopup(props: CalendarPopupProps) {
  const { label, onClose, onPrevious, onNext, keysActive = true, unit = 'day', narrow = false, children } = props;
  const { wide = false, ownSteps = false } = props;
  const dialog = useRef<HTMLDivElement>(null);
  useKeyLayer({ onEscape: onClose, steps: { onPrevious, onNext } }, keysActive);
  useCoverPage(dialog);
  useModalFocus(dialog, false, props.returnTo);
  useEndOfSteps(dialog, props);

  return createPortal(
    <div data-under-popups className={classNames(styles.backdrop, wide && styles.wide)} {...useBackdrop(onClose)}>
      {/* Inside a section the head of what is shown is no banner of the window. */}
      <section className={classNames(styles.frame, narrow && styles.narrow)}>
        {!ownSteps && <DayStep direction="previous" onStep={onPrevious} unit={unit} />}
        <div ref={dialog} role="dialog" aria-modal="true" aria-label={label} tabIndex={-1} className={styles.dialog}>
          {children}
        </div>
        {!ownSteps && <DayStep direction="next" onStep={onNext} unit={unit} />}
      </section>
    </div>,
    document.body,
  );
}
