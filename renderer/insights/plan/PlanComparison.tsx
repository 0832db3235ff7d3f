/*
 * Sets three figures of two runs side by side above an equity curve of both. The rows are data,
 * and one function renders each of their cells, for either run. The state holds just which row's
 * name is pressed, and the chart gets it as the mark to point out. Pressing a figure leaves that
 * state alone and opens trades instead.
 */
import { Check } from 'lucide-react';
import { useState } from 'react';
import { type RunPart, runTrades } from '../../../shared/edge/simulation/runTrades';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import { formatCurrency, formatNumber } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import type { EquityMark } from '../../simulator/equity/equityOption';
import { SimEquityChart } from '../../simulator/equity/SimEquityChart';
import { ratioText } from '../../simulator/results/runTexts';
import type { ShowSimTrades } from '../../simulator/simTrades/useSimTradesWindow';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import type { PickedPlan } from '../model/plan';
import styles from './PlanComparison.module.css';

type PlanComparisonProps = { picked: PickedPlan; show: ShowTrades; showSim: ShowSimTrades };

/**
 * The mark does three jobs: it keys the row, selects what the chart points out, and looks up in
 * gains whether the plan did better. The part says which trades the figure opens.
 */
type Row = { mark: EquityMark; name: string; part: RunPart; text: (run: SimRun) => string };

/**
 * The ratio opens the trades of the drawdown, like the row above it, since that is the part of the
 * run it divides by.
 */
const ROWS: readonly Row[] = [
  { mark: 'net', name: 'Net', part: 'all', text: ({ net }) => formatCurrency(net) },
  { mark: 'drawdown', name: 'Max drawdown', part: 'drawdown', text: ({ maxDrawdown }) => formatCurrency(maxDrawdown) },
  { mark: 'ratio', name: 'Net ÷ drawdown', part: 'drawdown', text: ratioText },
];

/**
 * Both names serve as column heads and as the name passed to runTrades; the second also labels the
 * curve, so they agree wherever they appear.
 */
const AS_TRADED = 'As traded';
const PLANNED = 'This plan';

/** The plan beside how the trader traded. Each figure opens its trades; its name points it out on the chart. */
export function PlanComparison({ picked, show, showSim }: PlanComparisonProps) {
  const { asTraded, planned, gains, balance, groupReasons } = picked;
  // Null points nothing out. Pressing Net sets it to net, pressing Net again sets it back to null,
  // and pressing another row moves it there.
  const [mark, setMark] = useState<EquityMark | null>(null);

  // The mark here is the row's own and hides the pressed one from the state.
  const figure = ({ part, mark, text }: Row, run: SimRun, name: string) => {
    // Runs are told apart by identity, so only the planned column can be marked better. If gains
    // holds true for net alone, the check stands beside the planned net and nowhere else.
    const isBetter = run === planned && gains[mark];
    // Better takes precedence over the colour of profit or loss, which only the net row falls back
    // to.
    const tone = isBetter ? styles.better : mark === 'net' && pnlClass(run.net);
    // Without a span there are no trades of a drawdown to open, so both rows of that part show
    // plain text in place of a button.
    if (part === 'drawdown' && !run.drawdownSpan) return <span className={classNames(tone)}>{text(run)}</span>;
    // The trades are gathered on the press, not for each cell on each render. They open as a list
    // of one group, hence place 0.
    const open = () => {
      const { kicker, group } = runTrades(run, name, part);
      show(kicker, 'group', [group], 0);
    };
    return (
      <button
        type="button"
        className={classNames(tone)}
        title={part === 'all' ? 'Open the trades taken' : 'Open the trades of the largest drawdown'}
        onClick={open}
      >
        {text(run)}
        {isBetter && <Check aria-label="better" />}
      </button>
    );
  };

  // The count of trades stands apart from the rows above because it has no mark on the chart and
  // opens nothing.
  return (
    <div className={styles.comparison}>
      <table className="figures-table">
        <thead>
          <tr>
            <td />
            <th scope="col">{AS_TRADED}</th>
            <th scope="col">{PLANNED}</th>
          </tr>
        </thead>
        <tbody>
          {ROWS.map((row) => (
            <tr key={row.mark}>
              <th scope="row">
                <button
                  type="button"
                  aria-pressed={mark === row.mark}
                  title="Point it out on the equity curve"
                  onClick={() => setMark(mark === row.mark ? null : row.mark)}
                >
                  {row.name}
                </button>
              </th>
              <td>{figure(row, asTraded, AS_TRADED)}</td>
              <td>{figure(row, planned, PLANNED)}</td>
            </tr>
          ))}
          <tr>
            <th scope="row">Trades</th>
            <td>{formatNumber(asTraded.taken.length)}</td>
            <td>{formatNumber(planned.taken.length)}</td>
          </tr>
        </tbody>
      </table>
      <SimEquityChart
        asTraded={asTraded}
        simulated={planned}
        simulatedName={PLANNED}
        start={balance}
        label="Balance as traded and under the plan"
        mark={mark}
        showSim={showSim}
        groupReasons={groupReasons}
      />
    </div>
  );
}
