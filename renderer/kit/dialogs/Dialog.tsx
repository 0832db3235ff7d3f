import type { LucideIcon } from 'lucide-react';
import { type FormEvent, type ReactNode, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useKeyLayer } from '../focus/keyStack';
import { classNames } from '../styles/classNames';
import styles from './Dialog.module.css';
import { useBackdrop } from './useBackdrop';
import { useModalFocus } from './useModalFocus';

type DialogProps = {
  /** Its name; shown as the heading unless `bare`. */
  title: string;
  /** Before the heading. */
  icon?: LucideIcon;
  /** Says beside the heading what sets the thing apart. */
  badge?: string | null;
  /** Escape and a press beside the dialog; left out where the question must be answered. */
  onClose?: () => void;
  /** It holds work that a slip of the mouse must not throw away: a press beside it does nothing. */
  hasWork?: boolean;
  /** The buttons that end it, at the lower right. */
  answers?: ReactNode;
  /** Makes it a form: called by Enter in a field and by the answer with `type="submit"`. */
  onSubmit?: () => void;
  /** Why the whole was refused, above the answers. */
  error?: string | null;
  /** Only the frame: the content brings its own heading and padding. */
  bare?: boolean;
  className?: string;
  children?: ReactNode;
};

/** A question over the whole window. The keyboard starts at what has the ref `startHere`. */
export function Dialog(props: DialogProps) {
  const { title, icon: Icon, badge, onClose, hasWork, answers, onSubmit, error, bare, className, children } = props;
  const dialog = useRef<HTMLDivElement>(null);
  useKeyLayer({ onEscape: () => onClose?.() });
  useModalFocus(dialog, true);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The page behind is this element's parent for React, and may be a form itself.
    event.stopPropagation();
    onSubmit?.();
  };
  const content = (
    <>
      {children}
      {error && (
        <p role="alert" className={classNames('error', styles.refusal)}>
          {error}
        </p>
      )}
      {answers && <div className={styles.answers}>{answers}</div>}
    </>
  );

  return createPortal(
    // Inside a section the head of what is shown is no banner of the window.
    <section className={styles.backdrop} {...useBackdrop(hasWork ? undefined : onClose)}>
      <div
        ref={dialog}
        role="dialog"
        aria-modal="true"
        aria-label={title}
        tabIndex={-1}
        className={classNames(styles.dialog, bare ? styles.bare : styles.padded, className)}
      >
        {!bare && (
          <h2>
            {Icon && <Icon aria-hidden />}
            {title}
            {badge && <span className="badge">{badge}</span>}
          </h2>
        )}
        {onSubmit ? (
          <form noValidate className={styles.form} onSubmit={submit}>
            {content}
          </form>
        ) : (
          content
        )}
      </div>
    </section>,
    document.body,
  );
}
