/*
 * Shows a plan with its buttons and, below it, a message; either can stand without the other. It
 * has no state of its own: the caller's `plan` and `message` decide what is drawn, and presses go
 * back through `onApply` and `onCancel`. A plan without changes offers no Apply, and its remaining
 * button then reads Close.
 */
import type { CommissionPlan } from '../../../shared/accounts/commissions';
import { Button } from '../../kit/buttons/Button';
import styles from './PreviewBox.module.css';
import { keptText, planText } from './texts';
import type { ApplyMessage } from './useApply';

type PreviewBoxProps = {
  plan: CommissionPlan | null;
  /**
   * Holds back Apply alone; Cancel can still be pressed.
   */
  busy: boolean;
  onApply: () => void;
  onCancel: () => void;
  /** What came of the last change. */
  message: ApplyMessage | null;
};

/** What a change of past trades would do, before it does it, and what it did. */
export function PreviewBox({ plan, busy, onApply, onCancel, message }: PreviewBoxProps) {
  // A failure gets the role `alert`, which screen readers announce at once; the rest is `status`,
  // which waits its turn.
  return (
    <>
      {plan && (
        <div role="status" className={styles.preview}>
          <p>
            {planText(plan)}
            {plan.editedKept > 0 && <span className="muted">{keptText(plan)}</span>}
          </p>
          {plan.changes.length > 0 && (
            <Button disabled={busy} onClick={onApply}>
              Apply
            </Button>
          )}
          <Button kind="quiet" onClick={onCancel}>
            {plan.changes.length > 0 ? 'Cancel' : 'Close'}
          </Button>
        </div>
      )}
      {message && (
        <p role={message.failed ? 'alert' : 'status'} className={`${styles.message} ${message.failed ? 'error' : ''}`}>
          {message.text}
        </p>
      )}
    </>
  );
}
