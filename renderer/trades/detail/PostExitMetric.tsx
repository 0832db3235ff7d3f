/*
 * Shows how far price went on after the exit, in ticks, money and, where it can be worked out, R.
 * Three cases are checked in order: no post-exit data, an exit at the stop, and a measured course.
 * `useClock` gives the badge and texts their present moment, so they can move on without a new
 * trade arriving.
 */
import { useEffect, useState } from 'react';
import { stoppedOut } from '../../../shared/trades/excursions';
import { toR } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatNumber, formatR } from '../../../shared/values/format';
import { NEEDS_PRICES } from '../../journal/needsPrices';
import { Metric } from './Metric';
import { isTracking, postExitCourse, postExitHint } from './postExitText';

const REFRESH_MS = 30_000;

type PostExitMetricProps = { trade: StoredTrade; risk: number | null; price: (value: number) => string };

/** How far price went on after the exit. */
export function PostExitMetric({ trade, risk, price }: PostExitMetricProps) {
  const { postExit } = trade;
  // Stands above the early returns because hooks must run in the same order on each render.
  const now = useClock(postExit?.end === 'open');
  if (!postExit) {
    return (
      <Metric wide label="Post-exit" hint={`How far price went your way after you exited. ${NEEDS_PRICES}`}>
        {null}
      </Metric>
    );
  }
  // Goes by the trade's own stop; an estimated one is not considered here.
  if (stoppedOut(trade, trade.exitPrice, trade.stopPrice)) {
    return (
      <Metric wide label="Post-exit" hint="You exited at your stop, so there was nothing to hold on to.">
        Stopped out
      </Metric>
    );
  }
  const { ticks, dollars } = postExit;
  const r = toR(dollars, risk);
  return (
    <Metric
      wide
      label="Post-exit"
      badge={isTracking(postExit, now) ? 'Tracking' : undefined}
      hint={postExitHint(postExit, now, price)}
    >
      <span className={ticks > 0 ? 'gain' : undefined}>
        +{formatNumber(ticks)} ticks · {formatCurrency(dollars)}
        {r !== null && ` (${formatR(r)})`}
      </span>
      <br />
      <span className="muted">{postExitCourse(postExit, now)}</span>
    </Metric>
  );
}

/** The present moment, read again now and then while it runs. */
function useClock(isRunning: boolean): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!isRunning) return;
    // The held moment may date from long before the clock started, and would otherwise stay stale
    // until the first tick, 30 seconds later.
    setNow(Date.now());
    const timer = setInterval(() => setNow(Date.now()), REFRESH_MS);
    return () => clearInterval(timer);
  }, [isRunning]);
  return now;
}
