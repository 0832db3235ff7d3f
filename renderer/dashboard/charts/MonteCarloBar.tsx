/*
 * Lets the user set what counts as ruin and sums up the simulation beside it. The controls change
 * the stored preferences through onPrefsChange, and the summary works out the ruin share again
 * from the runs it already has. The input follows the unit on screen, while the summary follows
 * the unit the simulation was made in.
 */
import { useMemo } from 'react';
import { ruinShare } from '../../../shared/stats/monteCarlo';
import { formatPercent, tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { Segmented } from '../../kit/choices/Segmented';
import { NumberInput } from '../../kit/fields/NumberInput';
import { classNames } from '../../kit/styles/classNames';
import styles from './MonteCarloBar.module.css';
import { LIMIT_OF, type MonteCarloPrefs, readLimit } from './monteCarloPrefs';
import type { Simulation } from './useMonteCarlo';

const RUIN_FROM: readonly { value: MonteCarloPrefs['from']; label: string }[] = [
  { value: 'high', label: 'From high' },
  { value: 'start', label: 'From start' },
];

type MonteCarloBarProps = {
  prefs: MonteCarloPrefs;
  /**
   * Takes a function of the current preferences, so that each control replaces its own field and
   * keeps the others.
   */
  onPrefsChange: (change: (prefs: MonteCarloPrefs) => MonteCarloPrefs) => void;
  simulation: Simulation | null;
  waiting: boolean;
};

/** What counts as ruin, and the simulation in figures. */
export function MonteCarloBar({ prefs, onPrefsChange, simulation, waiting }: MonteCarloBarProps) {
  const { unit } = useResultUnit();
  const inR = unit === 'r';
  // The name of the preference that holds this unit's limit, used both to read and to save it.
  const limit = LIMIT_OF[unit];
  return (
    <>
      <span className={styles.limit}>
        Ruin if down
        <NumberInput
          // The other unit has a limit of its own.
          key={limit}
          aria-label={inR ? 'Ruin limit in R' : 'Ruin limit in dollars'}
          min={inR ? 0.5 : 50}
          step={inR ? 0.5 : 100}
          stored={prefs[limit]}
          read={(text) => readLimit(text, unit)}
          onSave={(value) => value !== null && onPrefsChange((current) => ({ ...current, [limit]: value }))}
        />
        {inR ? 'R' : '$'}
      </span>
      <Segmented
        tight
        label="Measure the fall"
        options={RUIN_FROM}
        value={prefs.from}
        onChange={(from) => onPrefsChange((current) => ({ ...current, from }))}
      />
      {simulation && <Summary prefs={prefs} simulation={simulation} waiting={waiting} />}
    </>
  );
}

type SummaryProps = { prefs: MonteCarloPrefs; simulation: Simulation; waiting: boolean };

function Summary({ prefs, simulation: { runs, trades, result }, waiting }: SummaryProps) {
  const { final, drawdown } = runs;
  // Goes by the result's own unit, not the one on screen: an older simulation can still be shown
  // while the next is awaited, and its runs need a limit in the same unit.
  const limit = prefs[LIMIT_OF[result.unit]];
  // Depends on the runs, the limit and the starting point alone, so a redraw that only changes
  // waiting does not count the runs again.
  const ruin = useMemo(() => ruinShare(runs, limit, prefs.from), [runs, limit, prefs.from]);
  // The drawdown is held as a positive size and shown as a loss, so 1200 becomes -1200.
  // Subtracting from 0 keeps a drawdown of 0 at plain 0, where a minus sign in front would give
  // -0.
  return (
    <p className={classNames(styles.summary, waiting && styles.waiting)} aria-busy={waiting}>
      Median end <b>{result.format(final.median)}</b> · 90% between <b>{result.format(final.p5)}</b> and{' '}
      <b>{result.format(final.p95)}</b> · Median max drawdown <b>{result.format(0 - drawdown.median)}</b> · Ruin{' '}
      <b className={classNames(ruin > 0 && 'pnl-negative')}>{formatPercent(ruin)}</b> in {tradeCount(trades.length)}
    </p>
  );
}
