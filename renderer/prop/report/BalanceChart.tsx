/*
 * Draws one account's daily balance and threshold as a chart with pan and zoom. The days feed the
 * values that the view is measured on, the option builder and the handler that opens a day's
 * trades. The hooks stand before the early return for an account without days, since React needs
 * the same hooks on each render.
 */
import { useCallback, useMemo } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { ChartFitHint } from '../../kit/charts/ChartFitHint';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { fullView, type PanZoomData } from '../../kit/charts/panZoomView';
import { pickFrom } from '../../kit/charts/pickFrom';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import { openPropDay } from '../openTrades';
import { reportKey } from '../reportKey';
import styles from './BalanceChart.module.css';
import { balanceOption } from './balanceOption';

type BalanceChartProps = { report: PropAccountReport; onShowTrades: ShowTrades };

/** The account's balance day by day, above the line that it must not cross. */
export function BalanceChart({ report, onShowTrades }: BalanceChartProps) {
  const { days } = report.status;
  const key = reportKey(report);
  // Both lines go in as one flat list, balances first, so the places are repeated to pair up with
  // them: 3 days give xs of 0, 1, 2, 0, 1, 2. The memo keeps the object, and with it build,
  // unchanged until days or key change.
  const panZoomData = useMemo<PanZoomData>(
    () => ({
      values: [...days.map(({ balance }) => balance), ...days.map(({ threshold }) => threshold)],
      xs: [...days.keys(), ...days.keys()],
      key,
      ownView: true,
      dragToUnlock: true,
    }),
    [days, key],
  );
  const build = useCallback(
    (colors: ChartColors) => balanceOption(colors, days, fullView(panZoomData)),
    [days, panZoomData],
  );
  const open = pickFrom(days, ({ day }) =>
    openPropDay(
      onShowTrades,
      [report],
      day,
      days.map((one) => one.day),
    ),
  );
  if (days.length === 0) return <p className="muted">No trades in this account yet.</p>;
  return (
    <div className={styles.chart}>
      <ChartFitHint />
      <EChart
        byColumn
        label={`${report.displayName}: balance and drawdown threshold by day`}
        build={build}
        panZoomData={panZoomData}
        onPick={report.kept ? undefined : open}
      />
    </div>
  );
}
