/*
 * Charts the newest periods as bars and lets a click on one choose it. The periods come newest
 * first and are turned round for the chart, so everything that goes by a bar's index has to look
 * it up in the turned list, not in the one passed in.
 */
import { useCallback, useMemo } from 'react';
import type { PeriodKind, PeriodSummary } from '../../shared/edge/periodSummaries';
import { tradeCount } from '../../shared/values/format';
import { useResultUnit } from '../journal/resultUnit';
import type { ChartColors } from '../kit/charts/chartColors';
import { bold, chartTip } from '../kit/charts/chartTip';
import { EChart } from '../kit/charts/EChart';
import { barChart } from './barChart';
import styles from './PeriodChart.module.css';
import { usePeriodTitles } from './usePeriodTitles';

type PeriodChartProps = {
  kind: PeriodKind;
  /** Newest first. */
  periods: readonly PeriodSummary[];
  shownKey: string;
  onShow: (key: string) => void;
};

/**
 * Older periods are left out of the chart: of 30 periods, the last 6 in the list get no bar.
 */
const CHARTED = 24;

/** The latest periods side by side, the newest at the right. */
export function PeriodChart({ kind, periods, shownKey, onShow }: PeriodChartProps) {
  const { basis, format, formatShort } = useResultUnit();
  const titles = usePeriodTitles(kind);
  // slice makes a copy, so reverse turns that and leaves the caller's array in its order.
  const recent = useMemo(() => periods.slice(0, CHARTED).reverse(), [periods]);
  // When the shown period is too old to be charted, findIndex gives -1 and no bar matches it.
  const build = useCallback(
    (colors: ChartColors) =>
      barChart(colors, {
        bars: recent.map(({ key, net }) => ({ label: titles.short(key), result: net })),
        chosen: recent.findIndex(({ key }) => key === shownKey),
        barMaxWidth: 28,
        formatShort,
        tip(place) {
          const period = recent[place];
          if (!period) return '';
          const count = ` · ${tradeCount(period.trades.length)}`;
          return chartTip(titles.title(period.key), [bold(format(period.net)), count]);
        },
      }),
    [recent, titles, shownKey, format, formatShort],
  );

  return (
    <section className={`card pane ${styles.panel}`}>
      <header>
        <h2>
          {basis} by {kind}
        </h2>
      </header>
      <div className={styles.chart}>
        <EChart
          build={build}
          label={`${basis} result by ${kind}`}
          byColumn
          onPick={({ dataIndex }) => {
            // With 30 periods, bar 0 is periods[23] and bar 23 is periods[0].
            const period = recent[dataIndex];
            if (period) onShow(period.key);
          }}
        />
      </div>
    </section>
  );
}
