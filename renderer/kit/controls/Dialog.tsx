import { type ReactNode, useRef } from 'react';
import { createPortal } from 'react-dom';
import { classNames } from './classNames';
import styles from './Dialog.module.css';
import { useKeyLayer } from './keyStack';
import { useBackdrop } from './useBackdrop';
import { useModalFocus } from './useModalFocus';

export type DialogProps = {
  /** Its name; shown as the heading unless `bare`. */
  title: string;
  /** Escape and a press beside the dialog; left out where the question must be answered. */
  onClose?: () => void;
  /** The buttons that end it, at the lower right. */
  answers?: ReactNode;
  /** Only the frame: the content brings its own heading and padding. */
  bare?: boolean;
  className?: string;
  children?: ReactNode;
};

/** A question over the whole window. */
export function Dialog(props: DialogProps) {
  const { title, onClose, answers, bare = false, className, children } = props;
  const dialog = useRef<HTMLDivElement>(null);
  useKeyLayer({ onEscape: () => onClose?.() });
  useModalFocus(dialog, true);

  return createPortal(
    <div className={styles.backdrop} {...useBackdrop(onClose)}>
      <div
        ref={dialog}
        role="dialog"
        aria-modal="true"
        aria-label={title}
        tabIndex={-1}
        className={classNames(styles.dialog, bare ? styles.bare : styles.padded, className)}
      >
        {!bare && <h2>{title}</h2>}
        {children}
        {answers && <div className={styles.answers}>{answers}</div>}
      </div>
    </div>,
    document.body,
  );
}
