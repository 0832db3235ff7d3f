/*
 * Cuts the filtered trades into periods and keeps track of which one is shown. The chart, the list
 * and the report's two step buttons all set the same chosen key, and the period is looked up from
 * it at each render. The saved preferences decide how many periods are listed and where the trade
 * list stands. Without any period, NoResults takes the place of the page.
 */
import { useMemo, useState } from 'react';
import { type PeriodKind, periodSummaries } from '../../shared/edge/periodSummaries';
import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { useWithInHand } from '../journal/inHand';
import { useResultUnit } from '../journal/resultUnit';
import { NoResults } from '../journal/TradesGate';
import { Segmented, type SegmentedOption } from '../kit/choices/Segmented';
import { useDisplay } from '../kit/display/DisplayProvider';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { ExportPeriodButton } from './ExportPeriodButton';
import { PeriodChart } from './PeriodChart';
import { PeriodList } from './PeriodList';
import { PeriodReport } from './PeriodReport';
import styles from './PeriodReports.module.css';
import { PeriodTradeList } from './PeriodTradeList';
import { type TradeListPlace, usePeriodReportPrefs } from './periodReportPrefs';
import { endTexts, isCut, isRunning } from './reportFilter';

type PeriodReportsProps = {
  kind: PeriodKind;
  /** What passes the page's filter. */
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  filter: TradeFilter;
  today: string;
};

/**
 * One shared array, so the hook below is not given a new empty list at each render.
 */
const NO_TRADES: readonly StoredTrade[] = [];

const TRADE_LIST: readonly SegmentedOption<TradeListPlace>[] = [
  { value: 'off', label: 'Off', title: 'No trade list' },
  { value: 'beside', label: 'Beside', title: 'The trades beside the report' },
  { value: 'below', label: 'Below', title: 'The trades under the report' },
];

/** The trades cut into months or weeks: all of them in a chart and a list, and one in full. */
export function PeriodReports({ kind, trades, allTrades, filter, today }: PeriodReportsProps) {
  const { counted, value } = useResultUnit();
  const { weekStart } = useDisplay();
  const [prefs, setPrefs] = usePeriodReportPrefs();
  // Null until something is picked, which shows the newest period. The key is kept even when it
  // matches nothing, so a period that the filter hid is shown again once the filter lets it back
  // in.
  const [chosenKey, choose] = useState<string | null>(null);
  const { show, tradesWindow } = useTradesWindow(trades);
  // Depends on the unit as well as the trades: another way of counting or valuing them gives other
  // sums for the same periods.
  const periods = useMemo(
    () => periodSummaries(trades, kind, weekStart, { counted, value }),
    [counted, trades, kind, weekStart, value],
  );

  // A key of the other kind, or of a period that the filter took away, is no choice.
  const index = Math.max(
    0,
    periods.findIndex(({ key }) => key === chosenKey),
  );
  // findIndex gives -1 for an unknown key, which max raises to 0, the newest period. This is
  // undefined only when there are no periods at all.
  const period = periods[index];
  const shownKey = period?.key;
  // Has to stay above the early return, since React needs the same hooks to run at each render.
  // That is why it copes with a missing period.
  const listed = useWithInHand(trades, period?.trades ?? NO_TRADES, shownKey);
  if (!period) return <NoResults />;

  const { key } = period;
  // Periods run newest first, so index + 1 is the older neighbour and index - 1 the newer. At
  // index 0 the newer one would be periods[-1], which is undefined; no step is returned then, and
  // the report disables that button.
  const stepTo = (next: number) => {
    const neighbour = periods[next];
    return neighbour && (() => choose(neighbour.key));
  };
  // Names the preference that holds the count, so months and weeks each remember their own.
  const counts = kind === 'month' ? 'months' : 'weeks';
  const navigation = { kind, periods, shownKey: key, onShow: choose };
  const tradeList = { trades: listed, show };
  // Both trade lists are keyed by the period, so React mounts a new one for each and no state of
  // the list passes from one period to the next. Moving it between beside and below mounts it anew
  // too, as the two stand at different places in the tree.
  return (
    <div className={styles.periods}>
      <PeriodChart {...navigation} />
      <div className={styles.columns}>
        <PeriodList
          {...navigation}
          count={prefs[counts]}
          onCountChange={(count) => setPrefs((now) => ({ ...now, [counts]: count }))}
        />
        <div className={styles.main} data-list={prefs.tradeList}>
          <PeriodReport
            kind={kind}
            period={period}
            allTrades={allTrades}
            isCut={(key) => isCut(filter.date, key, kind, weekStart, today)}
            isRunning={isRunning(key, kind, weekStart, today)}
            show={show}
            onOlder={stepTo(index + 1)}
            onNewer={stepTo(index - 1)}
            ends={endTexts(filter.date, kind, weekStart, today)}
            choices={
              <>
                <span className="muted">Trades</span>
                <Segmented
                  tight
                  label="Trade list"
                  options={TRADE_LIST}
                  value={prefs.tradeList}
                  onChange={(tradeList) => setPrefs((now) => ({ ...now, tradeList }))}
                />
              </>
            }
            // Made anew with each period: what an export came to belongs to the one it was started on.
            tools={<ExportPeriodButton key={key} kind={kind} periodKey={key} trades={trades} filter={filter} />}
          />
          {prefs.tradeList === 'beside' && <PeriodTradeList key={key} {...tradeList} place="beside" />}
        </div>
      </div>
      {prefs.tradeList === 'below' && <PeriodTradeList key={key} {...tradeList} place="below" />}
      {tradesWindow}
    </div>
  );
}
