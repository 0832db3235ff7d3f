/*
 * Simulates other courses of the counted trades and draws them, with the ruin settings and figures
 * in a toolbar above. The preferences are held here and shared by the toolbar and the limit line;
 * changing them does not alter what useMonteCarlo is given. The simulation carries its own trades
 * and unit, and drawing and clicks rely on those, so they fit together even while a newer run is
 * awaited.
 */
import { memo, useCallback } from 'react';
import { single } from '../../../shared/trades/tradeGroup';
import { formatNumber } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import type { ChartPick } from '../../kit/charts/EChart';
import { usePersistentState } from '../../kit/preferences/preferences';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { MonteCarloBar } from './MonteCarloBar';
import { monteCarloOption } from './monteCarloOption';
import { DEFAULT_PREFS, isPrefs, LIMIT_OF } from './monteCarloPrefs';
import { noResults } from './noResults';
import { RUNS } from './simulatedRuns';
import { useMonteCarlo } from './useMonteCarlo';

/** What the trader's own results could have looked like in another order. */
export const MonteCarloChart = memo(function MonteCarloChart({ title, counted, show }: ChartPaneProps) {
  const [prefs, setPrefs] = usePersistentState('ui.monteCarlo', DEFAULT_PREFS, isPrefs);
  const { simulation, waiting, failed } = useMonteCarlo(counted);
  // Drawn only where the fall is measured from the start: below a high the limit has no fixed place.
  const limitLine = simulation && prefs.from === 'start' ? prefs[LIMIT_OF[simulation.result.unit]] : undefined;

  // Until there is a simulation the chart gets an empty option and the note speaks for it.
  const build = useCallback(
    (colors: ChartColors) => (simulation ? monteCarloOption(colors, simulation, limitLine) : {}),
    [simulation, limitLine],
  );

  const open = ({ dataIndex }: ChartPick) => {
    // A point's index is not a trade's number: steps translates it. Step 1 is the first trade, at
    // place 0, and a step of 0 would give -1, hence the test against undefined and not for a
    // truthy value.
    const step = simulation?.runs.steps[dataIndex];
    if (simulation && step !== undefined) show(title, 'trade', simulation.trades.map(single), step - 1);
  };
  // A failure outranks the other notes. The waiting note appears only while there is no earlier
  // simulation to look at.
  let note = noResults(counted);
  if (failed) note = 'The simulation could not be run.';
  else if (waiting && !simulation) note = `Simulating ${formatNumber(RUNS)} runs…`;

  return (
    <ChartPane
      title={title}
      hint={`${formatNumber(RUNS)} runs, each drawing ${formatNumber(counted.length)} trades at random (with repeats) from your own results. The band holds the middle 90% of runs. Ruin: the share of runs that fall the set amount from their high (like a trailing drawdown) or from the start. The same trades always give the same result. Click the chart to open your trade at that point.`}
      toolbar={<MonteCarloBar prefs={prefs} onPrefsChange={setPrefs} simulation={simulation} waiting={waiting} />}
      build={build}
      byColumn
      onPick={open}
      note={note}
    />
  );
});
