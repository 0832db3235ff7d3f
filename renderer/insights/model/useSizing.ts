/*
 * Turns the trades into results in R, has a worker simulate runs of them, and derives a suggested
 * risk from the answer. The worker is asked only when enough trades have a risk. The drawdown
 * limit and the confidence stay out of the question, so changing them reworks the suggestion
 * without new runs.
 */
import { useMemo } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { neededWithRisk } from '../../../shared/edge/plan/riskLacking';
import { type SizingRuns, type SizingSuggestion, sizingSuggestion } from '../../../shared/edge/sizing';
import { rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';
import type { SizingQuestion } from './sizingRuns.worker';

const SIZING_RUNS = workerTask<SizingQuestion, SizingRuns>(
  () => new Worker(new URL('./sizingRuns.worker.ts', import.meta.url), { type: 'module' }),
);

export type SizingState = {
  /** Null while there is none, or none yet. */
  sizing: SizingSuggestion | null;
  /** Trades with a risk. */
  measured: number;
  isCurrent: boolean;
  hasFailed: boolean;
};

/** How much to risk on a trade, simulated beside the page. */
export function useSizing(
  trades: readonly StoredTrade[],
  { horizon, confidence, minTrades }: InsightsPrefs,
  /** The drawdown allowed, as a share of the balance. */
  limitShare: number,
): SizingState {
  const { rMode } = useResultUnit();
  // A trade without an R value adds nothing: 10 trades of which 3 have none give 7 results, and
  // measured is 7.
  const results = useMemo(() => trades.flatMap((trade) => rValue(trade, rMode) ?? []), [trades, rMode]);
  const isEnough = results.length >= neededWithRisk(minTrades);
  // The results travel along as about, so that an answer can be read with the very results it was
  // simulated from.
  const asked = useMemo(
    () => (isEnough ? { question: { results, horizon: horizon ?? undefined }, about: results } : null),
    [isEnough, results, horizon],
  );
  const { latest, isCurrent, failed } = useLatestAnswer(SIZING_RUNS, asked);
  // Reads latest.about and not results, since the latest answer may still belong to the previous
  // question.
  const sizing = useMemo(
    () => (isEnough && latest ? sizingSuggestion(latest.about, latest.answer, limitShare, confidence) : null),
    [isEnough, latest, limitShare, confidence],
  );
  // With too few trades, or after a failure, no answer is coming; counting as current then keeps
  // usePlanInputs from waiting forever.
  return { sizing, measured: results.length, isCurrent: isCurrent || !isEnough || failed, hasFailed: failed };
}
