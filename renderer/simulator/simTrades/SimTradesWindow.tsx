/*
 * Shows one group of trades in a popup: sums on top, the table below, and a detail panel for the
 * trade that is open. The view and the runs become rows once, and the sums, the table and the
 * steps of the panel all work from them. Ticks and the open trade are kept here as ids, so they
 * still fit after the rows are worked out anew. The column layout comes from useColumnLayout, and
 * the picker and the dragged heads both write to it.
 */
import { X } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { IconButton } from '../../kit/buttons/IconButton';
import { CalendarPopup } from '../../kit/dialogs/CalendarPopup';
import { classNames } from '../../kit/styles/classNames';
import { ColumnPicker } from '../../trades/columns/ColumnPicker';
import { useColumnLayout } from '../../trades/columns/columnLayout';
import { resolveColumnOrder } from '../../trades/columns/columnOrder';
import { isColumnHidden } from '../../trades/columns/hiddenColumns';
import { TradeDetailPanel } from '../../trades/detail/TradeDetailPanel';
import { detailSteps } from '../../trades/detailSteps';
import frame from '../../trades/windows/TradesWindow.module.css';
import { SimTotals } from './SimTotals';
import { SimTradesTable } from './SimTradesTable';
import { SIM_OPTIONAL, simColumns } from './simColumns';
import { type ComparedRuns, type SimTradesView, simTradeRows } from './simTradeRows';

type SimTradesWindowProps = {
  view: SimTradesView;
  /** In place of those that were clicked, which hold the trades as they were. */
  runs: ComparedRuns;
  /** The page's trades, as they are now: ahead of the runs. */
  trades: readonly StoredTrade[] | null;
  onClose: () => void;
  /** Missing where there is no neighbour. */
  onPrevious?: () => void;
  onNext?: () => void;
};

/**
 * Read-only because each window starts from this same set; a tick added in place would show up in
 * the next one.
 */
const NONE: ReadonlySet<number> = new Set();

/** The trades of a group as traded and under simulated rules, side by side. */
export function SimTradesWindow({ view, runs, trades, onClose, onPrevious, onNext }: SimTradesWindowProps) {
  const { kicker, unit, simulatedName } = view;
  const group = view.groups[view.index];
  const { asTraded, simulated, groupReasons } = runs;
  // The view is spread first, so that the runs given beside it replace the ones it holds from the
  // time of the click.
  const rows = useMemo(
    () => simTradeRows({ ...view, asTraded, simulated, groupReasons }),
    [view, asTraded, simulated, groupReasons],
  );
  const [ticked, setTicked] = useState(NONE);
  const [openId, open] = useState<number | null>(null);
  // When new runs no longer hold the open trade this is undefined, and the panel goes away
  // although openId is still set.
  const opened = openId === null ? undefined : rows.find(({ point }) => point.trade.id === openId)?.point.trade;
  // The page's own copy comes first, so an edit to the trade shows at once; the row's copy stands
  // in while the page has no list or no longer has that trade.
  const trade = opened && (trades?.find(({ id }) => id === openId) ?? opened);

  const layout = useColumnLayout('simTrades');
  const all = simColumns(simulatedName);
  const allIds = all.map(({ id }) => id);
  const order = resolveColumnOrder(layout.order, allIds);
  // Follows the order, not the list of columns. An id without a column becomes an empty list,
  // which flatMap drops, so the table gets no gaps.
  const shown = order
    .filter((id) => !isColumnHidden(layout.hidden, id, SIM_OPTIONAL))
    .flatMap((id) => all.find((column) => column.id === id) ?? []);

  // The panel stands beside the popup, not in it, and the popup's keys are off while a trade is
  // open, so that one key press doesn't work on both.
  return (
    <>
      <CalendarPopup
        label={`${kicker} ${group?.title}`}
        unit={unit}
        onClose={onClose}
        onPrevious={onPrevious}
        onNext={onNext}
        keysActive={!trade}
        wide
      >
        <header className={classNames('popup-head', frame.head)}>
          <div>
            <p className="small muted">{kicker}</p>
            <h2>{group?.title}</h2>
            <SimTotals
              rows={rows}
              ticked={rows.filter(({ point }) => ticked.has(point.trade.id))}
              simulatedName={simulatedName}
            />
          </div>
          <ColumnPicker
            allIds={allIds}
            labels={new Map(all.map(({ id, label }) => [id, label]))}
            order={layout.order}
            hidden={layout.hidden}
            onOrderChange={layout.setOrder}
            onHiddenChange={layout.setHidden}
            optional={SIM_OPTIONAL}
          />
          <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />
        </header>
        <div className={frame.body}>
          <SimTradesTable
            rows={rows}
            columns={shown}
            order={order}
            onOrderChange={layout.setOrder}
            ticked={ticked}
            onTickedChange={setTicked}
            openId={openId}
            onOpen={open}
            focusId={group?.focusId}
          />
        </div>
      </CalendarPopup>
      {trade && (
        <TradeDetailPanel
          trade={trade}
          {...detailSteps(
            rows.map(({ point }) => point.trade.id),
            trade.id,
            open,
          )}
          layout="center"
        />
      )}
    </>
  );
}
