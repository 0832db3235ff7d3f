import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { neededWithRisk } from '../../../shared/edge/plan/riskLacking';
import { type SizingRuns, type SizingSuggestion, sizingSuggestion } from '../../../shared/edge/sizing';
import { rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';
import type { SizingQuestion } from './sizingRuns.worker';

export const SIZING_RUNS = workerTask<SizingQuestion, SizingRuns>(
  () => new Worker(new URL('./sizingRuns.worker.ts', import.meta.url), { type: 'module' }),
);

/** What the simulation is asked about the trades with a risk; about too few of them it is asked nothing. */
export const sizingQuestion = keepLast(function* (
  trades: readonly StoredTrade[],
  horizon: number | null,
  minTrades: number,
) {
  yield;
  // What a stake makes is left after commissions, whichever R the trader looks at.
  const results = trades.flatMap((trade) => rValue(trade, 'net') ?? []);
  const question: SizingQuestion | null =
    results.length >= neededWithRisk(minTrades) ? { results, horizon: horizon ?? undefined } : null;
  return { question, measured: results.length };
});

export type SizingState = {
  /** Null while there are too few trades with a risk. */
  sizing: SizingSuggestion | null;
  /** Trades with a risk. */
  measured: number;
};

/** How much to risk on a trade, from the simulation's answer. */
export function sizingOf(
  { question, measured }: { question: SizingQuestion | null; measured: number },
  runs: SizingRuns | null,
  /** The drawdown allowed, as a share of the balance. */
  limitShare: number,
  confidence: InsightsPrefs['confidence'],
): SizingState {
  return { sizing: question && runs && sizingSuggestion(question.results, runs, limitShare, confidence), measured };
}
