import { useCallback } from 'react';
import type { SizingMode } from '../../../shared/simulator/settings/simulatorSettings';
import { type MonteCarloRuns, ruinShare } from '../../../shared/stats/monteCarlo';
import { formatCurrency, formatNumber, formatPercent, tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { classNames } from '../../kit/styles/classNames';
import { EdgeSection } from '../EdgeSection';
import type { NumberRange } from '../fields/numberRange';
import { RangeInput } from '../fields/RangeInput';
import { leftOutText, NO_VALUE, shareText } from '../results/runTexts';
import { balanceOption } from './balanceOption';
import styles from './MonteCarloPart.module.css';
import { RUN_OPTIONS } from './runOptions';

const RUNS = workerTask<number[], MonteCarloRuns | null>(
  () => new Worker(new URL('./carlo.worker.ts', import.meta.url), { type: 'module' }),
);
const RUIN: NumberRange = { step: 1, least: 1, most: 90 };
/** From this share of ruined runs on the rules are dangerous. */
const MUCH_RUIN = 0.1;

type MonteCarloPartProps = {
  /** Of the simulated trades. */
  results: number[];
  /** The same trades at the size traded; null where that is the size simulated. */
  asTraded: number[] | null;
  /** Trades that the sizing leaves out. */
  withoutRisk: number;
  /** What the running prop account of the trades can still lose; null where they aren't those of one. */
  room: number | null;
  start: number;
  sizing: SizingMode;
  ruinPercent: number;
  onRuinChange: (percent: number) => void;
};

/** What the simulated trades could have come to in another order. */
export function MonteCarloPart(props: MonteCarloPartProps) {
  const { results, asTraded, withoutRisk, room, start, sizing, ruinPercent, onRuinChange } = props;
  const { latest, failed } = useLatestAnswer(RUNS, { question: results, about: room });
  const traded = useLatestAnswer(RUNS, asTraded && { question: asTraded, about: null }).latest;
  const runs = results.length > 0 ? latest?.answer : null;
  const flat = sizing === 'percent' && ' Each trade risks its share of the starting balance here (no compounding).';
  return (
    <EdgeSection
      id="sim-carlo"
      title="Monte Carlo"
      note={
        <>
          {formatNumber(RUN_OPTIONS.runs)} reshuffles of the simulated trades: the range of balances you could have had,
          and the risk of ruin, over {tradeCount(results.length)}.{withoutRisk > 0 && ` ${leftOutText(withoutRisk)}`}
          {flat}
        </>
      }
      tools={
        <span className={styles.ruin}>
          Ruin at a fall of
          <RangeInput
            label="Ruin at a fall of"
            range={RUIN}
            value={ruinPercent}
            onChange={(percent) => percent && onRuinChange(percent)}
          />
          % of the start
        </span>
      }
    >
      <div className={classNames('card', styles.box)} data-guide="Monte Carlo">
        {runs && (
          <Balances
            runs={runs}
            asTraded={asTraded && traded?.answer}
            room={latest?.about ?? null}
            start={start}
            ruinPercent={ruinPercent}
          />
        )}
        {!runs && (
          <p className={styles.empty}>
            {failed && 'The simulation could not be run.'}
            {!failed && (results.length > 0 ? 'Simulating…' : 'No trades left under these rules.')}
          </p>
        )}
      </div>
    </EdgeSection>
  );
}

type BalancesProps = {
  runs: MonteCarloRuns;
  /** Undefined until it is there. */
  asTraded: MonteCarloRuns | null | undefined;
  room: number | null;
  start: number;
  ruinPercent: number;
};

function Balances({ runs, asTraded, room, start, ruinPercent }: BalancesProps) {
  const { steps, p5, median, p95, worst, final, drawdown } = runs;
  const build = useCallback(
    (colors: ChartColors) => {
      const balances = (totals: readonly number[]) => totals.map((total) => roundCents(start + total));
      return balanceOption(colors, {
        steps,
        p5: balances(p5),
        median: balances(median),
        p95: balances(p95),
        worst: balances(worst),
      });
    },
    [steps, p5, median, p95, worst, start],
  );
  const limit = (start * ruinPercent) / 100;
  const ruin = ruinShare(runs, limit, 'high');
  const ruinTone = ruin === 0 ? 'gain' : ruin >= MUCH_RUIN ? 'fall' : undefined;
  const shareAsTraded = (fall: number, from: 'high' | 'start') =>
    asTraded !== null && (
      <small title="The same trades at the size traded">
        (as traded {asTraded ? formatPercent(ruinShare(asTraded, fall, from)) : NO_VALUE})
      </small>
    );
  return (
    <div className={styles.balances}>
      <dl className={classNames('tiles', styles.figures)}>
        <div>
          <dt>Median end</dt>
          <dd>{formatCurrency(start + final.median)}</dd>
        </div>
        <div>
          <dt>Bad case (5%)</dt>
          <dd>{formatCurrency(start + final.p5)}</dd>
        </div>
        <div>
          <dt>Bad-case drawdown</dt>
          <dd>
            {formatCurrency(drawdown.p95)}{' '}
            <small>{shareText(start > 0 ? drawdown.p95 / start : null, ' of the start')}</small>
          </dd>
        </div>
        <div title={`Share of runs that fell ${formatCurrency(limit)} (${ruinPercent}% of the start) from a high.`}>
          <dt>Risk of ruin</dt>
          <dd>
            <span className={ruinTone}>{formatPercent(ruin)}</span> <small>in {tradeCount(steps.at(-1) ?? 0)}</small>{' '}
            {shareAsTraded(limit, 'high')}
          </dd>
          {room !== null && (
            <dd
              className="small"
              title="Share of runs that fell so far from their start. A drawdown that trails the balance may fail the account sooner."
            >
              At least {formatPercent(ruinShare(runs, room, 'start'))} {shareAsTraded(room, 'start')} lost the{' '}
              {formatCurrency(room)} this account has left
            </dd>
          )}
        </div>
      </dl>
      <EChart label="Monte Carlo of the simulated trades" build={build} />
    </div>
  );
}
