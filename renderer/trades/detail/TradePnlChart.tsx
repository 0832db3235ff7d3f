import { Minus, Plus } from 'lucide-react';
import { memo, useCallback, useState } from 'react';
import type { FoundPnlPath } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { IconButton } from '../../kit/buttons/IconButton';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { Segmented } from '../../kit/choices/Segmented';
import { classNames } from '../../kit/styles/classNames';
import { BackToLiveButton } from '../replay/BackToLiveButton';
import { ReplayOnScButton } from '../replay/ReplayOnScButton';
import { pnlPathChart } from './pnlPathChart';
import { lastZoomStep, missingText } from './pnlPathView';
import { type PnlScale, UNITS, unitWorth } from './pnlScale';
import styles from './TradePnlChart.module.css';
import type { HeldPath } from './usePnlPath';

type TradePnlChartProps = HeldPath & {
  trade: StoredTrade;
  /** Holds the chart's place while prices are on their way. */
  awaited: FoundPnlPath | null;
};

/** How the trade's result ran from entry to exit. Scale and zoom stay while the panel steps from trade to trade. */
export const TradePnlChart = memo(function TradePnlChart({ trade, held, isCurrent, awaited }: TradePnlChartProps) {
  const path = held?.ok ? held : awaited;
  // Stays as chosen where this trade can't be measured in it: the chart is then drawn in dollars,
  // and the choice applies again at the next trade that can.
  const [scale, setScale] = useState<PnlScale>('dollars');
  // May lie beyond this trade's last step. The buttons count from the shown step, not from this
  // one: with 6 kept and 4 the last, Zoom out goes straight to 3 rather than to a 5 that would
  // change nothing.
  const [zoomStep, setZoomStep] = useState(0);
  // Null where the trade has no such unit, such as R without an initial risk. The chart then gets
  // the dollar scale and a worth of 1, which leaves the amounts as they are when divided by it.
  const worth = unitWorth(trade, scale);
  const lastStep = path ? lastZoomStep(path) : 0;
  // Another trade may have been looked at more closely than this one can be.
  const shownStep = Math.min(zoomStep, lastStep);

  // The note about reading depends on isCurrent alone, so it can stand over a path that is already
  // drawn. The reason for a refusal waits until the answer is current.
  return (
    <section>
      <header className={styles.head}>
        <h3 title="The trade's gross P&L over its life, from Sierra Chart's price data">Trade P&L (gross)</h3>
        <ReplayOnScButton trade={trade} />
        <BackToLiveButton symbols={[trade.symbol]} account={trade.account} />
        {path && (
          <div className={classNames(styles.tools, path === awaited && styles.awaited)}>
            <IconButton
              icon={Minus}
              label="Zoom out"
              disabled={shownStep === 0}
              onClick={() => setZoomStep(shownStep - 1)}
            />
            <IconButton
              icon={Plus}
              label="Zoom in"
              disabled={shownStep === lastStep}
              onClick={() => setZoomStep(shownStep + 1)}
            />
            <Segmented
              tight
              label="Chart scale"
              options={UNITS.map((unit) => {
                const disabled = unitWorth(trade, unit.value) === null;
                return disabled && unit.value === 'r'
                  ? { ...unit, disabled, title: 'This trade has no initial risk' }
                  : { ...unit, disabled };
              })}
              value={scale}
              onChange={setScale}
            />
          </div>
        )}
      </header>
      <div className={classNames(styles.body, held && !path && styles.missing)}>
        {path && (
          <Chart path={path} scale={worth === null ? 'dollars' : scale} worth={worth ?? 1} zoomStep={shownStep} />
        )}
        {!isCurrent && <p className={classNames('muted', styles.reading)}>Reading price data…</p>}
        {isCurrent && held && !held.ok && <p className="muted">{missingText(held)}</p>}
      </div>
    </section>
  );
});

type ChartProps = { path: FoundPnlPath; scale: PnlScale; worth: number; zoomStep: number };

function Chart({ path, scale, worth, zoomStep }: ChartProps) {
  // The function stays the same one until one of these four changes, so other renders of the panel
  // don't hand the chart a new one.
  const build = useCallback(
    (colors: ChartColors) => pnlPathChart({ path, scale, worth, zoomStep }, colors),
    [path, scale, worth, zoomStep],
  );
  return (
    <figure>
      <div className={styles.chart}>
        {/* A made-up line would be seen until the true one is drawn. */}
        {path.points.length > 0 && <EChart build={build} label="Trade P&L chart" />}
      </div>
      <figcaption className="small muted">
        From {path.file}
        {path.after.length > 0 && ' · dashed: after the exit, holding on (until the stop or the time cap)'}
      </figcaption>
    </figure>
  );
}
