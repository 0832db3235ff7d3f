/*
 * Draws the balance as traded and that of a simulated run in one chart, with a point per trade or
 * per day as the stored step says. equityPlaces lays both runs along one axis; its curves give the
 * extent for panning and zooming, and equityOption makes the chart from the same places. A click
 * goes the other way: its place is turned back into trades, which showSim receives as groups with
 * the index of the one to open.
 */
import { useCallback, useMemo } from 'react';
import { type EquityStep, isStep, STEPS } from '../../../shared/edge/simulation/equitySteps';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import type { StoredTrade } from '../../../shared/trades/trade';
import { group, type TradeGroup } from '../../../shared/trades/tradeGroup';
import { formatDay, formatNumber } from '../../../shared/values/format';
import { ChartFitHint } from '../../kit/charts/ChartFitHint';
import type { ChartColors } from '../../kit/charts/chartColors';
import { type ChartPick, EChart } from '../../kit/charts/EChart';
import { fullView, type PanZoomData } from '../../kit/charts/panZoomView';
import { Segmented } from '../../kit/choices/Segmented';
import { usePersistentState } from '../../kit/preferences/preferences';
import type { ShowSimTrades } from '../simTrades/useSimTradesWindow';
import { type EquityMark, equityOption } from './equityOption';
import { type EquityPlaces, equityPlaces } from './equityPlaces';
import styles from './SimEquityChart.module.css';

export type SimEquityChartProps = {
  asTraded: SimRun;
  /** Over the same trades. */
  simulated: SimRun;
  simulatedName?: string;
  /** The balance before the first trade. */
  start: number;
  /** What the chart is called by assistive technology. */
  label: string;
  mark: EquityMark | null;
  showSim: ShowSimTrades;
  /**
   * Passed on to showSim as it is; the chart itself doesn't use it.
   */
  groupReasons?: ReadonlyMap<StoredTrade, string>;
};

/** The balance as traded against that of a simulated run. A click opens the trades at its place. */
export function SimEquityChart(props: SimEquityChartProps) {
  const { asTraded, simulated, simulatedName = 'Simulated', start, label, mark, showSim, groupReasons } = props;
  const [step, setStep] = usePersistentState<EquityStep>('ui.equityStep', 'trade', isStep);
  const equity = useMemo(() => equityPlaces(asTraded, simulated, start, step), [asTraded, simulated, start, step]);
  // Collects the points of both curves, so that the full view is worked out from the two together
  // rather than from one run.
  const panZoomData = useMemo<PanZoomData>(() => {
    const xs: number[] = [];
    const values: number[] = [];
    for (const { curve } of [equity.asTraded, equity.simulated]) {
      // A curve holds place and balance in turn, hence the steps of two: 0, 100, 1, 110 gives the
      // places 0 and 1 and the balances 100 and 110.
      for (let at = 0; at < curve.length; at += 2) {
        xs.push(curve[at] ?? 0);
        values.push(curve[at + 1] ?? 0);
      }
    }
    // The key is made of the step, the start, both trade counts and the simulated net, so going
    // from trades to days is enough to change it.
    return {
      xs,
      values,
      key: `${step} ${start} ${asTraded.taken.length} ${simulated.taken.length} ${simulated.net}`,
      ownView: true,
      dragToUnlock: true,
    };
  }, [equity, step, start, asTraded, simulated]);
  const view = useMemo(() => fullView(panZoomData), [panZoomData]);
  const build = useCallback(
    (colors: ChartColors) => equityOption(colors, equity, { asTraded, simulated, simulatedName }, mark, view),
    [equity, asTraded, simulated, simulatedName, mark, view],
  );

  const open = ({ dataIndex: place }: ChartPick) => {
    // Place 0 is the start and has no trades to open. Four trades make five entries in days, so
    // the places 1 to 4 pass.
    if (place < 1 || place >= equity.days.length) return;
    const { groups, index } = groupsAt(equity, asTraded, place);
    showSim({ kicker: 'Equity curve', unit: step, groups, index, asTraded, simulated, simulatedName, groupReasons });
  };

  return (
    <div className={styles.equity}>
      <Segmented
        tight
        label="Equity curve points"
        options={STEPS}
        value={step}
        onChange={setStep}
        className={styles.step}
      />
      <div className={styles.chart}>
        <ChartFitHint />
        <EChart byColumn label={label} build={build} panZoomData={panZoomData} onPick={open} />
      </div>
    </div>
  );
}

/** The days to step through, or all trades with the clicked one pointed out. */
function groupsAt(
  { step, days, asTraded: { takenAt } }: EquityPlaces,
  asTraded: SimRun,
  place: number,
): { groups: TradeGroup[]; index: number } {
  const tradesOf = (points: SimRun['taken']) => points.map(({ trade }) => trade);
  if (step === 'day') {
    // The start has a place but no trades, so its group is cut off. That moves each day down by
    // one, and a click at place 3 opens index 2.
    const groups = days.map((day, at) => group(formatDay(day), tradesOf(takenAt(at)))).slice(1);
    return { groups, index: place - 1 };
  }
  const all = group(`All ${formatNumber(asTraded.taken.length)} trades`, tradesOf(asTraded.taken));
  // Per trade there is one group with every trade as traded, so the index stays 0 and the clicked
  // trade is told by its id instead.
  return { groups: [{ ...all, focusId: takenAt(place)[0]?.trade.id }], index: 0 };
}
