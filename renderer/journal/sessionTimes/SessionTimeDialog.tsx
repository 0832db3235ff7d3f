/*
 * Lets the trader edit one session's start and end in a draft that is handed over only on Save.
 * Both times are held as minutes of the day, and the end is reduced by `DAY` first, so that it
 * fits the pickers. From the draft come the session to save, whether saving makes sense and which
 * other sessions it overlaps. Equal times block Save, while an overlap is only mentioned.
 */
import { Clock } from 'lucide-react';
import { useState } from 'react';
import { DAY, overlaps, type SessionTime } from '../../../shared/time/sessionTimes';
import { clock } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { FormFields } from '../../kit/fields/FormFields';
import styles from './SessionTimeDialog.module.css';
import { TimePicker } from './TimePicker';

type SessionTimeDialogProps = {
  session: SessionTime;
  /** The usual times of a session of this name, if there is one. */
  fallback?: SessionTime;
  /** All other sessions of the list. */
  others: readonly SessionTime[];
  /** Gets the session with its new times; the host closes the dialog. */
  onSave: (session: SessionTime) => void;
  onClose: () => void;
};

/** When a trading session starts and ends. */
export function SessionTimeDialog({ session, fallback, others, onSave, onClose }: SessionTimeDialogProps) {
  const [from, setFrom] = useState(session.from);
  // An end of exactly `DAY` becomes 0, which the picker can show as midnight.
  const [to, setTo] = useState(session.to % DAY);
  const isEmpty = from === to;
  // The same remainder as in the draft, or a session that ends at `DAY` would count as changed as
  // soon as the dialog opens.
  const isUnchanged = from === session.from && to === session.to % DAY;
  const next: SessionTime = { label: session.label, from, to };
  // Without a length there is nothing to compare, and the message about equal times stands alone.
  const clashes = isEmpty ? [] : others.filter((other) => overlaps(next, other));

  return (
    <Dialog
      title={`${session.label} session`}
      icon={Clock}
      className={styles.dialog}
      onClose={onClose}
      onSubmit={() => onSave(next)}
      answers={
        <>
          {fallback && (
            <Button
              className={styles.usual}
              title={`Back to ${span(fallback)}`}
              onClick={() => {
                // Fills in the draft only: the usual times still have to be saved, and Cancel
                // drops them.
                setFrom(fallback.from);
                setTo(fallback.to % DAY);
              }}
            >
              Default
            </Button>
          )}
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" type="submit" disabled={isEmpty || isUnchanged}>
            Save
          </Button>
        </>
      }
    >
      <p className="muted">
        Trades entered from the start time up to (not including) the end time count in this session. An end earlier than
        the start runs past midnight.
      </p>
      <FormFields>
        <TimePicker label="Start" minute={from} onChange={setFrom} autoFocus />
        <TimePicker label="End" minute={to} onChange={setTo} />
      </FormFields>
      {isEmpty && (
        <p role="alert" className="small error">
          Start and end can't be the same time.
        </p>
      )}
      {clashes.length > 0 && (
        <p role="status" className="small muted">
          Overlaps {clashes.map((other) => `${other.label} (${span(other)})`).join(', ')}: trades in both count in each.
        </p>
      )}
    </Dialog>
  );
}

/**
 * Serves both the tooltip of the default and the list of overlaps.
 */
function span({ from, to }: SessionTime): string {
  return `${clock(from)}–${clock(to)}`;
}
