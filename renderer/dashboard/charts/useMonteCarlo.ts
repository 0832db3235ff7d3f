import { useMemo, useState } from 'react';
import type { MonteCarloRuns } from '../../../shared/stats/monteCarlo';
import type { StoredTrade } from '../../../shared/trades/trade';
import { type PageResultUnit, useResultUnit } from '../../journal/resultUnit';
import { useWorker, workerTask } from '../../kit/background/useWorker';

const SIMULATION = workerTask<number[], MonteCarloRuns>(
  () => new Worker(new URL('./monteCarlo.worker.ts', import.meta.url), { type: 'module' }),
);

/** A simulation with the trades and the unit that it was made from. */
export type Simulation = { runs: MonteCarloRuns; trades: readonly StoredTrade[]; result: PageResultUnit };

type MonteCarloState = {
  /** The last one that is ready; null without trades. */
  simulation: Simulation | null;
  /** A newer one is on its way. */
  waiting: boolean;
  failed: boolean;
};

/** Simulates the trades' results beside the page. */
export function useMonteCarlo(trades: readonly StoredTrade[]): MonteCarloState {
  const result = useResultUnit();
  const results = useMemo(() => resultsOf(trades, result), [trades, result]);
  const { answer, failed = false } = useWorker(SIMULATION, results);

  const [last, setLast] = useState<Simulation | null>(null);
  let simulation = results && !failed ? last : null;
  if (answer && last?.runs !== answer) {
    simulation = { runs: answer, trades, result };
    setLast(simulation);
  }
  return { simulation, waiting: results !== null && !answer && !failed, failed };
}

let latest: { trades: readonly StoredTrade[]; result: PageResultUnit; results: number[] } | undefined;

/** The same list for the small and the large copy of the pane, which so share one simulation. */
function resultsOf(trades: readonly StoredTrade[], result: PageResultUnit): number[] | null {
  if (trades.length === 0) return null;
  if (latest?.trades !== trades || latest.result.value !== result.value) {
    latest = { trades, result, results: trades.map(result.value) };
  }
  return latest.results;
}
