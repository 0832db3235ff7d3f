/*
 * Draws the running total of the accounts' results, with one point per trade or per day as the
 * user chooses. The choice and the reports give the points, from which come the chart's option,
 * its pan and zoom data, the headline and what a click opens. Points, view data and builder are
 * memoized in that chain, so a render with the same reports and choice hands the chart the same
 * objects.
 */
import { memo, useCallback, useMemo } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { BALANCE_BY, type BalanceBy, isBalanceBy } from '../../journal/balanceBy';
import { pnlClass } from '../../journal/pnlClass';
import { ChartFitHint } from '../../kit/charts/ChartFitHint';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { fullView, type PanZoomData } from '../../kit/charts/panZoomView';
import { pickFrom } from '../../kit/charts/pickFrom';
import { Segmented } from '../../kit/choices/Segmented';
import { usePersistentState } from '../../kit/preferences/preferences';
import { classNames } from '../../kit/styles/classNames';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import { openPropDay, openPropTrade } from '../openTrades';
import { combinedOption } from './combinedOption';
import { combinedPoints } from './combinedPoints';
import styles from './PropCombinedPnl.module.css';

type PropCombinedPnlProps = { reports: readonly PropAccountReport[]; onShowTrades: ShowTrades };

/** The running result of all accounts together. */
export const PropCombinedPnl = memo(function PropCombinedPnl({ reports, onShowTrades }: PropCombinedPnlProps) {
  // The choice is kept under this key, starts as `day`, and a stored value has to pass
  // `isBalanceBy`.
  const [by, setBy] = usePersistentState<BalanceBy>('ui.propCombinedBy', 'day', isBalanceBy);
  const points = useMemo(() => combinedPoints(reports, by), [reports, by]);
  // The key changes with the kind of point, because a place on the axis means a trade in one and a
  // day in the other.
  const panZoomData = useMemo<PanZoomData>(
    () => ({ values: points.map(({ total }) => total), key: by, ownView: true, dragToUnlock: true }),
    [points, by],
  );
  const build = useCallback(
    (colors: ChartColors) => combinedOption(colors, points, fullView(panZoomData)),
    [points, panZoomData],
  );
  // Points made by trade carry a trade, those by day none, which decides what opens. The days
  // passed on are those of the chart, so one on which just deleted accounts traded remains as an
  // empty step.
  const open = pickFrom(points, ({ trade, day }) => {
    if (trade) openPropTrade(onShowTrades, reports, trade);
    else
      openPropDay(
        onShowTrades,
        reports,
        day,
        points.map((point) => point.day),
      );
  });
  // Each point holds the total so far, so the last one is the sum of all; without points the
  // headline shows zero.
  const total = points.at(-1)?.total ?? 0;

  return (
    <section aria-label="Combined P&L" className={classNames('card pane', styles.combined)}>
      <header>
        <h2>Combined P&L</h2>
        <span className="muted small">After commissions</span>
        <Segmented tight label="Points" options={BALANCE_BY} value={by} onChange={setBy} />
      </header>
      <b className={classNames('headline', pnlClass(total))}>{formatCurrency(total)}</b>
      <div className={styles.chart}>
        <ChartFitHint />
        {points.length > 0 ? (
          <EChart
            byColumn
            label="Combined P&L of the prop accounts"
            build={build}
            panZoomData={panZoomData}
            onPick={open}
          />
        ) : (
          <p className="muted">Needs at least one trade.</p>
        )}
      </div>
    </section>
  );
});
