/*
 * Gives a trade a link button that opens a window for sending a chart to the trade's entry or
 * exit. The choice is kept by the button's component and the window is mounted only while open, so
 * the choice outlives the window, whereas the charts and the answer are fetched anew on each
 * opening. Going there passes the trade's own time to useReplay with the depth check off, and
 * whatever comes back is shown in ResultLine.
 */
import { MonitorPlay } from 'lucide-react';
import { useId, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatDateTime } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Dialog } from '../../kit/dialogs/Dialog';
import { FormField } from '../../kit/fields/FormField';
import { FormFields } from '../../kit/fields/FormFields';
import { ChartPicker } from './ChartPicker';
import styles from './ReplayOnScButton.module.css';
import { ResultLine } from './ResultLine';
import { useReplay } from './useReplay';

/**
 * The moment is the name of a trade's field, so trade[choice.moment] is the time to send. The
 * chart is a key; one that matches no chart offered makes useReplay take the first.
 */
type Choice = { moment: 'entryTime' | 'exitTime'; chart: string };

/**
 * The constant type keeps each value a literal, which lets it index the trade and go into a Choice
 * without a cast.
 */
const MOMENTS = [
  { value: 'entryTime', label: 'Entry' },
  { value: 'exitTime', label: 'Exit' },
] as const;

/** Shows a trade in its market: Sierra Chart's own replay, paused at the entry or exit. */
export function ReplayOnScButton({ trade }: { trade: StoredTrade }) {
  const [open, setOpen] = useState(false);
  const [choice, setChoice] = useState<Choice>({ moment: 'entryTime', chart: '' });
  return (
    <>
      <LinkButton
        icon={MonitorPlay}
        title="Show this trade in Sierra Chart: its replay at the entry or exit, paused there"
        onClick={() => setOpen(true)}
      >
        Replay on SC
      </LinkButton>
      {open && <ReplayWindow trade={trade} choice={choice} onChoose={setChoice} onClose={() => setOpen(false)} />}
    </>
  );
}

type ReplayWindowProps = {
  trade: StoredTrade;
  choice: Choice;
  /**
   * Takes the whole choice, so a caller that changes one half has to spread the other in, or it
   * would be lost.
   */
  onChoose: (choice: Choice) => void;
  onClose: () => void;
};

function ReplayWindow({ trade, choice, onChoose, onClose }: ReplayWindowProps) {
  // Radio buttons that share a name exclude one another, so the group gets a name that is unique
  // on the page.
  const name = useId();
  // The trade's account decides the order: its charts come before those of other accounts.
  const replay = useReplay({ symbols: [trade.symbol], account: trade.account, chosen: choice.chart });
  return (
    <Dialog
      title="Replay on SC"
      icon={MonitorPlay}
      onClose={onClose}
      onSubmit={() => void replay.go(trade[choice.moment], false)}
      answers={
        <>
          <Button onClick={onClose}>{replay.answer?.ok ? 'Close' : 'Cancel'}</Button>
          <Button kind="primary" type="submit" disabled={!replay.chart || replay.waiting}>
            {replay.waiting ? 'Asking Sierra Chart…' : 'Go'}
          </Button>
        </>
      }
    >
      <p className="muted">
        Sierra Chart starts its replay on the chart at that moment and pauses there. Press Play in its Replay window to
        go on; Back to Live returns the chart to live data.
      </p>
      <FormFields>
        <FormField group label="Go to">
          {() => (
            <div role="radiogroup" aria-label="Go to" className={styles.moments}>
              {MOMENTS.map(({ value, label }) => (
                <label key={value}>
                  <input
                    type="radio"
                    name={name}
                    checked={value === choice.moment}
                    onChange={() => onChoose({ ...choice, moment: value })}
                  />
                  {label} <span className="muted">{formatDateTime(trade[value])}</span>
                </label>
              ))}
            </div>
          )}
        </FormField>
        <ChartPicker {...replay} onChoose={(chart) => onChoose({ ...choice, chart })} />
        <ResultLine answer={replay.answer} success="Sierra Chart is at that moment, paused." />
      </FormFields>
    </Dialog>
  );
}
