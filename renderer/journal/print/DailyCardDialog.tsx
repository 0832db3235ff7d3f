/*
 * Previews the card of one day and saves it as a PDF. The day is either fixed by the opener or
 * picked from a list of trades; the day and its trades go to the card hook, whose card feeds both
 * the preview and the save. The export itself runs through the opener's runner, so it goes on
 * after the dialog has closed.
 */
import { Share2 } from 'lucide-react';
import { useMemo, useState } from 'react';
import { sumOf } from '../../../shared/stats/average';
import { entryDay } from '../../../shared/time/tradingDay';
import { netPnl } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { latestOf } from '../../../shared/values/compareText';
import { formatCurrency, tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import { DateField } from '../../kit/fields/DateField';
import { FormField } from '../../kit/fields/FormField';
import { startHere } from '../../kit/focus/startHere';
import type { ExportRunner } from '../../kit/messages/useExportNotice';
import { longDate } from '../dateLabels';
import { useHasTrades, useIsDayFiltered } from '../dayTradeCount';
import { localToday } from '../localToday';
import { CardPreview } from './card/CardPreview';
import { saveDailyCard } from './card/saveDailyCard';
import { useDailyCard } from './card/useDailyCard';
import styles from './DailyCardDialog.module.css';
import { pdfNotice } from './pdfNotice';

/**
 * An opener gives either a day with its trades or a list to pick from. The type doesn't enforce
 * this: if both come, the list supplies the trades and the day is only the starting choice.
 */
type DailyCardDialogProps = {
  day?: string;
  /** The day's trades. */
  trades?: readonly StoredTrade[];
  /** In place of a day and its trades: the trader chooses a day among these, at first the latest. */
  pickFrom?: readonly StoredTrade[];
  onClose: () => void;
  /** Saves the card for the opener, which then shows the notice. */
  run: ExportRunner;
};

const NO_TRADES: readonly StoredTrade[] = [];

/** Shows a day's card as it will be printed, and saves it. */
export function DailyCardDialog({ day: firstDay, trades, pickFrom, onClose, run }: DailyCardDialogProps) {
  // Worked out once, on opening: the given day, else the latest entry day in the list, else today.
  // Later changes of the props don't move the chosen day.
  const [day, setDay] = useState(() => firstDay ?? (latestOf(pickFrom?.map(entryDay) ?? []) || localToday()));
  // The card is made anew for every other list, and a page may hand over a fresh copy at each drawing.
  const [given] = useState(trades ?? NO_TRADES);
  // Memoised so that the card hook gets the same array until the day or the list changes;
  // filtering at each drawing would hand it a new one every time.
  const dayTrades = useMemo(
    () => (pickFrom ? pickFrom.filter((trade) => entryDay(trade) === day) : given),
    [pickFrom, given, day],
  );
  const { card, problem } = useDailyCard(day, dayTrades);
  const hasTrades = useHasTrades([day]);
  const isFiltered = useIsDayFiltered(day, dayTrades);

  // Closes first and saves afterwards. The card is already captured here, so the save doesn't
  // depend on the dialog still being shown.
  const save = () => {
    if (!card) return;
    onClose();
    void run(async () => pdfNotice(await saveDailyCard(card)));
  };
  return (
    <Dialog
      title="Daily P&L PDF"
      icon={Share2}
      className={styles.dialog}
      onClose={onClose}
      answers={
        <>
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" disabled={!card} onClick={save}>
            Save PDF
          </Button>
        </>
      }
    >
      {pickFrom ? (
        <FormField
          label="Day"
          className={styles.day}
          help={<span role="status">{dayStatus(day, dayTrades, hasTrades)}</span>}
        >
          {(marks) => <DateField {...marks} ref={startHere} value={day} onChange={setDay} />}
        </FormField>
      ) : (
        <p className="muted">
          {longDate(day)}: check the card, then save it.
          {isFiltered && ' Its result counts only the trades that pass the current filter.'}
        </p>
      )}
      <div className={styles.preview}>
        {card ? (
          <CardPreview card={card} />
        ) : (
          <p className="muted">{problem ?? (dayTrades.length > 0 ? 'Making the card…' : 'No card for this day.')}</p>
        )}
      </div>
    </Dialog>
  );
}

/**
 * The empty day is tested first, since there is no date to write out. With no trades to show, the
 * wording depends on whether the day has trades that the filter holds back.
 */
function dayStatus(day: string, trades: readonly StoredTrade[], hasTrades: boolean): string {
  if (day === '') return 'Choose a day.';
  if (trades.length === 0) return `No trades on ${longDate(day)}${hasTrades ? ' match these filters' : ''}.`;
  // Rounded after adding, because sums of decimal fractions drift: 0.1 + 0.2 gives
  // 0.30000000000000004.
  const net = roundCents(sumOf(trades.map(netPnl)));
  return `${tradeCount(trades.length)} on ${longDate(day)} · ${formatCurrency(net)}, under the current filters`;
}
