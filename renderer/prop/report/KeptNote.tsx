import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { PropReport } from '../../../shared/accounts/accounts';
import { localDay } from '../../../shared/time/days';
import { formatDay } from '../../../shared/values/format';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { onePress } from '../../kit/buttons/onePress';
import styles from './KeptNote.module.css';

type KeptNoteProps = { kept: PropReport; onRemoved: () => void };

/** Says that only this report is left of the account, and removes it after asking once more. */
export function KeptNote({ kept, onRemoved }: KeptNoteProps) {
  const [asking, setAsking] = useState(false);
  const [failed, setFailed] = useState(false);
  const remove = () => {
    setFailed(false);
    const { name, removedAt } = kept;
    kestrune.removePropReports([{ name, removedAt }]).then(onRemoved, () => setFailed(true));
  };
  return (
    <p className={styles.note}>
      <span className="muted">
        Deleted from the journal on {formatDay(localDay(new Date(kept.removedAt)))}; report kept.
      </span>
      {asking && (
        // It comes up under the pointer: a double press on "Remove report" must not be taken for an answer.
        <LinkButton danger onClick={onePress(remove)}>
          Remove for good
        </LinkButton>
      )}
      {/* One button for both, so that the keyboard stays on it. */}
      <LinkButton onClick={() => setAsking(!asking)}>{asking ? 'Cancel' : 'Remove report'}</LinkButton>
      {failed && (
        <span role="alert" className="error">
          The report couldn’t be removed. Try again.
        </span>
      )}
    </p>
  );
}
