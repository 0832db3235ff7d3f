/*
 * Asks for a date and a clock time and has a chart replay from there. backtestStart proposes a
 * moment from the day's trades and the remembered time; it seeds the two fields once, and from
 * then on the fields hold the value. Submitting first stores what rememberedTime returns, then
 * sends the moment with the depth check on. An answer of noDepth opens DepthWindow on top, which
 * can send the moment again with the check off; other answers show in ResultLine.
 */
import { History } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { DateField } from '../../kit/fields/DateField';
import { FormField } from '../../kit/fields/FormField';
import { FormFields } from '../../kit/fields/FormFields';
import { usePersistentState } from '../../kit/preferences/preferences';
import { datePart, parseTime, timePart } from '../form/typedTime';
import styles from './BacktestWindow.module.css';
import { backtestStart, firstEntered, isClockTime, rememberedTime } from './backtestTime';
import { ChartPicker } from './ChartPicker';
import { DepthWindow } from './DepthWindow';
import { ResultLine } from './ResultLine';
import { useReplay } from './useReplay';

type BacktestWindowProps = {
  day: string;
  trades: readonly StoredTrade[];
  /** The key of the chart chosen before. */
  chosen: string;
  onChoose: (chart: string) => void;
  onClose: () => void;
};

export function BacktestWindow({ day, trades, chosen, onChoose, onClose }: BacktestWindowProps) {
  const [remembered, setRemembered] = usePersistentState('ui.backtestStart', '', isClockTime);
  // Computed once, on opening. Submitting changes the remembered time, and the proposal must not
  // move with it.
  const [start] = useState(() => backtestStart(day, trades, remembered));
  const [date, setDate] = useState(datePart(start));
  const [typed, setTyped] = useState(timePart(start));
  // A day can hold many trades of one symbol, so duplicates are dropped here. Without trades the
  // list is empty and chartChoices offers every connected chart.
  const replay = useReplay({
    symbols: [...new Set(trades.map(({ symbol }) => symbol))],
    account: firstEntered(trades)?.account,
    chosen,
  });
  const { answer, waiting } = replay;
  // This one failure is a question rather than an end, so it goes to DepthWindow and is kept out
  // of the line below the fields.
  const lacksDepth = answer?.ok === false && answer.reason === 'noDepth';
  // Eight characters are HH:MM:SS, the form isClockTime accepts when the time is read back.
  // Undefined when the text is no time, which marks the input invalid.
  const time = parseTime(typed)?.slice(0, 8);
  // Null while either part is missing; that disables the start button and stops both ways of
  // sending.
  const at = date !== '' && time ? `${date}T${time}` : null;

  function submit() {
    if (!at || !time) return;
    // Saved before the request, so it holds even when the replay fails. With 20:15:10 proposed and
    // nothing remembered, submitting it stores nothing; 14:05:30 would be stored.
    setRemembered(rememberedTime(time, day, trades, remembered));
    void replay.go(at, true);
  }

  return (
    <Dialog
      title="Backtest"
      icon={History}
      onClose={onClose}
      onSubmit={submit}
      answers={
        <>
          <Button onClick={onClose}>{answer?.ok ? 'Close' : 'Cancel'}</Button>
          <Button kind="primary" type="submit" disabled={!replay.chart || !at || waiting}>
            {waiting ? 'Starting…' : 'Start backtest'}
          </Button>
        </>
      }
    >
      <p className="muted">
        Sierra Chart starts its replay on the chart at this time and pauses there; press Play in its Replay window to
        trade it.
      </p>
      <FormFields>
        <FormField
          label="Backtest from"
          help="Enter the time as Sierra Chart shows it on the chart: it should match the time on SC (the same time zone as your Sierra Chart trades in Kestrune)."
        >
          {(marks) => (
            <div className={styles.moment}>
              <DateField aria-label="Backtest date" value={date} onChange={setDate} />
              <input
                {...marks}
                type="text"
                data-typed-anew
                placeholder="HH:MM:SS"
                aria-invalid={time === undefined || undefined}
                value={typed}
                onChange={(event) => setTyped(event.target.value)}
              />
            </div>
          )}
        </FormField>
        <ChartPicker {...replay} onChoose={onChoose} />
        {!lacksDepth && <ResultLine answer={answer} success="Sierra Chart is at that time, paused." />}
      </FormFields>
      {lacksDepth && (
        <DepthWindow
          answer={answer}
          onCancel={replay.forgetAnswer}
          onStart={() => {
            // False skips the check that led here. go clears the answer first, which also takes
            // this window away.
            if (at) void replay.go(at, false);
          }}
          onCloseBoth={onClose}
        />
      )}
    </Dialog>
  );
}
