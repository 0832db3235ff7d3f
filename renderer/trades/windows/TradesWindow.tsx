/*
 * Shows a list of trades in a popup, with totals, column choice, ticking and a detail panel for
 * the open trade. The sorted rows are the common source: ticks, the open trade and the order of
 * stepping are all taken from them. The detail panel is a sibling of the popup, so both are on the
 * page while a trade is open.
 */
import { NotebookPen, X } from 'lucide-react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { longDate } from '../../journal/dateLabels';
import { DailyCardButton } from '../../journal/print/DailyCardButton';
import { SessionPdfButton } from '../../journal/print/SessionPdfButton';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { classNames } from '../../kit/styles/classNames';
import { useColumnLayout } from '../columns/columnLayout';
import { TableColumnPicker } from '../columns/TableColumnPicker';
import { TradeDetailPanel } from '../detail/TradeDetailPanel';
import { detailSteps } from '../detailSteps';
import { SelectionBar } from '../selection/SelectionBar';
import { useTicks } from '../selection/useTicks';
import { DAY_TRADE_SORT_KEY } from '../sorting/tradeSort';
import { useSortedTrades } from '../sorting/useSortedTrades';
import { WindowTotals } from '../sums/WindowTotals';
import { TradesTable } from '../table/TradesTable';
import { useOpenInList } from '../useOpenTrade';
import styles from './TradesWindow.module.css';

/**
 * Either `day` or `heading` names the window. `onShowSession` also decides whether the PDF and
 * daily card buttons appear, and these are given `day`, so pass it only along with a real day.
 */
export type TradesWindowProps = {
  /** The trading day, or the empty text under a heading. */
  day: string;
  trades: readonly StoredTrade[];
  /** What was clicked, the name of the group, and what a step moves by. */
  heading?: { kicker: string; title: string; unit: string };
  /** The trade to open first. */
  initialTradeId?: number;
  onClose: () => void;
  /** Missing where there is no neighbour. */
  onPreviousDay?: () => void;
  onNextDay?: () => void;
  /** Switches to the day's session. */
  onShowSession?: () => void;
};

/** A list of trades over the page, with everything that can be done with it. */
export function TradesWindow(props: TradesWindowProps) {
  const { day, trades, heading, initialTradeId, onClose, onShowSession } = props;
  const columns = useColumnLayout('day');
  // Must come before the two hooks below, which work on its rows in their sorted order.
  const table = useSortedTrades(trades, DAY_TRADE_SORT_KEY);
  const ticks = useTicks(table.rows);
  // `initialTradeId` counts only at the first render; a caller that wants another trade opened has
  // to mount the window anew, as `useTradesWindow` does with its key. If the open trade leaves the
  // rows, `trade` becomes undefined and the panel closes.
  const { trade, order, open } = useOpenInList(table.rows, initialTradeId);
  // `day` may be empty under a heading, so it is turned into a date only without one.
  const title = heading?.title ?? longDate(day);

  // The popup's keys are off while a trade is open, so that the popup and the detail panel don't
  // both act on a key press.
  return (
    <>
      <CalendarPopup
        label={heading ? `${heading.kicker} ${title}` : `Trades on ${title}`}
        unit={heading?.unit}
        onClose={onClose}
        onPrevious={props.onPreviousDay}
        onNext={props.onNextDay}
        keysActive={!trade}
        wide
      >
        <header className={classNames('popup-head', styles.head)}>
          <div>
            {heading && <p className="small muted">{heading.kicker}</p>}
            <h2>{title}</h2>
            <WindowTotals trades={trades} selected={ticks.trades} />
          </div>
          <TableColumnPicker columns={table.columns} layout={columns} />
          {onShowSession && (
            <>
              <hr className="upright" />
              <SessionPdfButton day={day} trades={trades} label="Session PDF" />
              <DailyCardButton day={day} trades={trades} />
              <hr className="upright" />
              <Button kind="quiet" icon={NotebookPen} onClick={onShowSession}>
                Session
              </Button>
            </>
          )}
          <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
        </header>
        <div className={styles.body}>
          {ticks.trades.length > 0 && <SelectionBar ticks={ticks} />}
          <TradesTable table={table} layout={columns} openId={trade?.id} onOpen={open} checked={ticks.checked} />
        </div>
      </CalendarPopup>
      {trade && <TradeDetailPanel trade={trade} {...detailSteps(order, trade.id, open)} layout="center" />}
    </>
  );
}
