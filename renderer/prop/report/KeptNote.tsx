/*
 * Carries the removal of a deleted account's report through its steps. The link sets asking, the
 * answer to the question calls remove, and that calls the bridge. Success goes to the parent
 * through onRemoved, while a failure is kept and shown here.
 */
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { PropReport } from '../../../shared/accounts/accounts';
import { localDay } from '../../../shared/time/days';
import { formatDay } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Question } from '../../kit/dialogs/Question';
import styles from './KeptNote.module.css';

type KeptNoteProps = { kept: PropReport; onRemoved: () => void };

/** Says that only this report is left of the account, and removes it after asking once more. */
export function KeptNote({ kept, onRemoved }: KeptNoteProps) {
  const [asking, setAsking] = useState(false);
  const [failed, setFailed] = useState(false);
  const remove = () => {
    // Takes away the message of an earlier try before the next one starts.
    setFailed(false);
    // Several deleted accounts may have had one name, so the time of removal goes along to tell
    // them apart.
    const { name, removedAt } = kept;
    // asking stays true after a failure, so the question is still open for another try.
    kestrune.removePropReports([{ name, removedAt }]).then(onRemoved, () => setFailed(true));
  };
  const note = (
    <span className="muted">
      Deleted from the journal on {formatDay(localDay(new Date(kept.removedAt)))}; report kept.
    </span>
  );
  return (
    <div className={styles.note}>
      {asking ? (
        <Question answer="Remove for good" onAnswer={remove} onCancel={() => setAsking(false)}>
          {note}
        </Question>
      ) : (
        note
      )}
      {/* It is still there to get the keyboard back. */}
      <LinkButton hidden={asking} onClick={() => setAsking(true)}>
        Remove report
      </LinkButton>
      {failed && (
        <span role="alert" className="error">
          The report couldn’t be removed. Try again.
        </span>
      )}
    </div>
  );
}
