import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { neededWithRisk } from '../../../shared/edge/plan/riskLacking';
import { type SizingRuns, type SizingSuggestion, sizingSuggestion } from '../../../shared/edge/sizing';
import { sizingResults } from '../../../shared/edge/sizingResults';
import type { StoredTrade } from '../../../shared/trades/trade';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';
import type { SizingQuestion } from './sizingRuns.worker';

export const SIZING_RUNS = workerTask<SizingQuestion, SizingRuns>(
  () => new Worker(new URL('./sizingRuns.worker.ts', import.meta.url), { type: 'module' }),
);

/** What the simulation is asked about the trades; while too few of them have a risk it is asked nothing. */
export const sizingQuestion = keepLast(function* (
  trades: readonly StoredTrade[],
  horizon: number | null,
  minTrades: number,
) {
  yield;
  const needed = neededWithRisk(minTrades);
  const { results, measured, servesDefault } = sizingResults(trades, needed);
  const question: SizingQuestion | null = measured >= needed ? { results, horizon: horizon ?? undefined } : null;
  return { question, measured, servesDefault };
});

export type SizingState = {
  /** Null while there are too few trades with a risk. */
  sizing: SizingSuggestion | null;
  /** Trades with a risk. */
  measured: number;
  /** The risk is in R of the default risk, which may be any amount. */
  servesDefault: boolean;
};

/** How much to risk on a trade, from the simulation's answer. */
export function sizingOf(
  { question, ...known }: Omit<SizingState, 'sizing'> & { question: SizingQuestion | null },
  runs: SizingRuns | null,
  /** The drawdown allowed, as a share of the balance. */
  limitShare: number,
  confidence: InsightsPrefs['confidence'],
): SizingState {
  return { sizing: question && runs && sizingSuggestion(question.results, runs, limitShare, confidence), ...known };
}
