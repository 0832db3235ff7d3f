/*
 * Shows one day in a pop-up: actions in the head, the day's figures and the editor of its record
 * below. The page above owns the day, so stepping to a neighbour arrives as a new prop while this
 * component and its state live on. Deleting takes two steps, a question and then the removal
 * through useSessionDeletion, whose notice can outlast a step to another day. Keys on the body and
 * the editor decide what is built afresh after a step, a deletion or a restore.
 */
import { List, Trash2, X } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { longDate } from '../../journal/dateLabels';
import { useHasTrades } from '../../journal/dayTradeCount';
import { DailyCardButton } from '../../journal/print/DailyCardButton';
import { SessionPdfButton } from '../../journal/print/SessionPdfButton';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { classNames } from '../../kit/styles/classNames';
import { BackToLiveButton } from '../../trades/replay/BackToLiveButton';
import { BacktestButton } from '../../trades/replay/BacktestButton';
import { DeleteSessionQuestion } from './DeleteSessionQuestion';
import { PeriodBody } from './PeriodBody';
import styles from './SessionDialog.module.css';
import { SessionRecordEditor } from './SessionRecordEditor';
import { useSessionDeletion } from './useSessionDeletion';

type SessionDialogProps = {
  /**
   * Shown as a title, sent with each deletion and used as the key of the body.
   */
  day: string;
  trades: readonly StoredTrade[];
  onClose: () => void;
  /** Missing where there is no neighbour. */
  onPreviousDay?: () => void;
  onNextDay?: () => void;
  /** Missing on a day without trades. */
  onShowTrades?: () => void;
  /** After every change of the day's record. */
  onNotesSaved: () => void;
  hasRecord: boolean;
};

/** A trading day: what its trades came to, and what the trader keeps of it. */
export function SessionDialog(props: SessionDialogProps) {
  const { day, trades, onClose, onShowTrades, onNotesSaved, hasRecord } = props;
  // Holds the day the question was asked about, not a mere flag, so that a step to another day can
  // be told apart. Null means that no question is open.
  const [deleting, setDeleting] = useState<string | null>(null);
  // Asked of one day, the question must never delete another one's record.
  if (deleting !== null && deleting !== day) setDeleting(null);

  // One entry for each deletion or restore, repeats included. The editor's key counts the entries
  // of the shown day: after deleting and restoring the same day it goes from 0 to 2, and each step
  // mounts a new editor that loads the record again. Changes of other days leave the key as it is.
  const [changed, setChanged] = useState<readonly string[]>([]);
  // The changed day comes from the hook, because by the time the work ends, or Restore is clicked,
  // the dialog may show another day.
  const { remove, notice } = useSessionDeletion((changedDay) => {
    setChanged((days) => [...days, changedDay]);
    onNotesSaved();
  });
  // Tells a day without trades from one whose trades the filters hide; only the wording for an
  // empty list depends on it.
  const hasTrades = useHasTrades([day]);
  const deleteRecord = () => {
    // The question closes before the outcome is known; success or failure is then told by the
    // notice.
    setDeleting(null);
    remove(day);
  };

  return (
    <CalendarPopup
      label={`Session on ${longDate(day)}`}
      onClose={onClose}
      onPrevious={props.onPreviousDay}
      onNext={props.onNextDay}
    >
      <header className={classNames('popup-head', styles.head)}>
        <div>
          <p className="small muted">Session</p>
          <h2>{longDate(day)}</h2>
        </div>
        {hasRecord && <IconButton icon={Trash2} label="Delete session" onClick={() => setDeleting(day)} />}
        <BacktestButton day={day} trades={trades} />
        <BackToLiveButton symbols={symbolsOf(trades)} account={trades[0]?.account} inHead />
        <hr className="upright" />
        <SessionPdfButton day={day} trades={trades} />
        <DailyCardButton day={day} trades={trades} />
        {onShowTrades && (
          <>
            <hr className="upright" />
            <Button kind="quiet" icon={List} onClick={onShowTrades}>
              Trades
            </Button>
          </>
        )}
        <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
      </header>
      {deleting === day && (
        <div className={styles.question}>
          <DeleteSessionQuestion onDelete={deleteRecord} onCancel={() => setDeleting(null)} />
        </div>
      )}
      <PeriodBody
        key={day}
        trades={trades}
        empty={hasTrades ? 'No trades on this day match these filters.' : 'No trades on this day.'}
      >
        <SessionRecordEditor
          // A record that was deleted or brought back is read anew.
          key={changed.filter((other) => other === day).length}
          day={day}
          onSaved={onNotesSaved}
        />
      </PeriodBody>
      {notice}
    </CalendarPopup>
  );
}

function symbolsOf(trades: readonly StoredTrade[]): string[] {
  // A Set keeps the order of first appearance: trades in NQ, ES, NQ give NQ, ES.
  return [...new Set(trades.map(({ symbol }) => symbol))];
}
