/*
 * Lays the simulated run beside the one as traded, figure by figure, and explains below what
 * limits the comparison. Figures and arrows use the comparable run, which can be narrower than the
 * whole one as traded, while the window of trades gets the whole one. Some figures can be marked
 * on the equity curve or opened as a list of trades; the mark is held by the caller.
 */
import { partialText } from '../../../shared/edge/plan/timingTexts';
import { planGains } from '../../../shared/edge/simulation/planGains';
import { type RunPart, runTrades } from '../../../shared/edge/simulation/runTrades';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import { formatCurrency, formatDay, formatNumber, formatRatio, tradeCount } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import type { EquityMark } from '../equity/equityOption';
import type { ShowSimTrades } from '../simTrades/useSimTradesWindow';
import type { Simulation } from '../useSimulation';
import { CompareFigure } from './CompareFigure';
import styles from './ResultFigures.module.css';
import { NO_VALUE, percentText, ratioText, shareText } from './runTexts';

/**
 * Also names the simulated run in the window of its trades.
 */
export const SIMULATED = 'Simulated';
// In one piece on the next line where the figure is narrow.
const OF_HIGH = '\u00a0of\u00a0the\u00a0high';

type ResultFiguresProps = {
  simulation: Simulation;
  /** The figure that is pointed out on the equity curve. */
  mark: EquityMark | null;
  /**
   * Called with the same figure when it is pressed again, so it is up to the caller to take the
   * mark away.
   */
  onMark: (figure: EquityMark) => void;
  showSim: ShowSimTrades;
};

/** The rules' results, each beside the one as traded. */
export function ResultFigures({ simulation, mark, onMark, showSim }: ResultFiguresProps) {
  const { asTraded, comparable, since, isOnlyWithRisk, simulated, groupReasons, instead } = simulation;
  // Spread into a figure to make its label a button; figures without it can't be marked.
  const point = (figure: EquityMark) => ({ isPointed: mark === figure, onPoint: () => onMark(figure) });
  // Returns a handler, so the trades of a part are gathered on a press and not on each render.
  const open = (part: RunPart) => () => {
    const { kicker, group } = runTrades(simulated, SIMULATED, part);
    const runs = { asTraded, simulated, simulatedName: SIMULATED, groupReasons };
    // The window gets a list of one group, hence the index 0.
    showSim({ kicker, unit: 'group', groups: [group], index: 0, ...runs });
  };
  // Without a drawdown span there is nothing to open, and undefined leaves the button out. The
  // ratio uses it too, as its trades are those of the drawdown.
  const openFall = simulated.drawdownSpan ? open('drawdown') : undefined;
  // Runs the same text function on both runs, so the two sides can't differ in format. It takes
  // the comparable run, which may begin later or count only trades with a risk.
  const both = (text: (run: SimRun) => string) => ({ simulated: text(simulated), asTraded: text(comparable) });
  // The same test in both directions: what the simulated run gains over the comparable one earns
  // ▲, and with the runs swapped ▼.
  const gains = planGains(comparable, simulated);
  const losses = planGains(simulated, comparable);
  // Follows the sign of the simulated net, not the comparison: a profit smaller than the one as
  // traded keeps the tone of a profit beside its ▼.
  const tone = pnlClass(simulated.net);

  return (
    <div className={styles.frame} data-guide="Results" data-guide-group="Simulation">
      <dl className={classNames('card band', styles.figures)}>
        <CompareFigure
          label="Net profit"
          {...both((run) => formatCurrency(run.net))}
          tone={tone}
          better={gains.net}
          worse={losses.net}
          {...point('net')}
          onTrades={open('all')}
        />
        <CompareFigure label="Return" {...both((run) => percentText(run.returnShare))} tone={tone} />
        <CompareFigure
          label="Max drawdown"
          simulated={
            <>
              {formatCurrency(simulated.maxDrawdown)}
              <small>{shareText(simulated.maxDrawdownShare)}</small>
            </>
          }
          asTraded={`${formatCurrency(comparable.maxDrawdown)}${shareText(comparable.maxDrawdownShare, OF_HIGH)}`}
          better={gains.drawdown}
          worse={losses.drawdown}
          {...point('drawdown')}
          onTrades={openFall}
        />
        <CompareFigure
          label="Net ÷ drawdown"
          {...both(ratioText)}
          better={gains.ratio}
          worse={losses.ratio}
          {...point('ratio')}
          onTrades={openFall}
        />
        <CompareFigure label="Win rate" {...both((run) => percentText(run.winRate))} />
        <CompareFigure
          label="Profit factor"
          {...both(({ profitFactor }) => (profitFactor === null ? NO_VALUE : formatRatio(profitFactor)))}
        />
        <CompareFigure label="Trades" {...both((run) => formatNumber(run.taken.length))} />
      </dl>
      {instead && (
        <p className="small muted">
          {partialText(instead.partial, instead.early)}. With nothing off early, these rules would have made{' '}
          {formatCurrency(instead.net)}.
        </p>
      )}
      {comparable !== asTraded && (
        <p className="small muted">
          {since &&
            `“As traded” begins on ${formatDay(since.trade.entryTime)} here: no trade before has anything under “${since.title}”. `}
          {isOnlyWithRisk &&
            `${since ? 'It' : '“As traded”'} counts only the ${tradeCount(comparable.taken.length)} with a risk here, since no others can be sized. `}
          The equity curve keeps every trade.
        </p>
      )}
    </div>
  );
}
