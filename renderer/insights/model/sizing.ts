import { fullestDay } from '../../../shared/edge/fullestDay';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { neededWithRisk } from '../../../shared/edge/plan/riskLacking';
import type { RiskLimit } from '../../../shared/edge/plan/riskLimit';
import { type SizingRuns, type SizingSuggestion, sizingSuggestion } from '../../../shared/edge/sizing';
import { sizingResults } from '../../../shared/edge/sizingResults';
import type { StoredTrade } from '../../../shared/trades/trade';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';
import type { SizingAnswer, SizingQuestion } from './sizingRuns.worker';

export const SIZING_RUNS = workerTask<SizingQuestion, SizingAnswer>(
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
  const { results, ...known } = sizingResults(trades, needed);
  yield;
  const question: SizingQuestion | null =
    known.measured >= needed ? { results, horizon: horizon ?? undefined, fullestDay: fullestDay(trades) } : null;
  return { question, ...known };
});

export type SizingState = {
  /** Null while there are too few trades with a risk. */
  sizing: SizingSuggestion | null;
  /** Trades with a risk. */
  measured: number;
  /** The risk is in R of the default risk, which may be any amount. */
  servesDefault: boolean;
  /** What a trade had at stake, in money. */
  averageRisk: number | null;
};

type Asked = Omit<SizingState, 'sizing'> & { question: SizingQuestion | null };

/** How much to risk on a trade, from the simulation's answer. */
export function sizingOf(
  { question, ...known }: Asked,
  runs: SizingRuns | null,
  /** The drawdown allowed, as a share of the balance. */
  limitShare: number,
  confidence: InsightsPrefs['confidence'],
  isAnyAmount: boolean,
): SizingState {
  const sizing = question && runs && sizingSuggestion(question.results, runs, limitShare, confidence, isAnyAmount);
  return { sizing, ...known };
}

/** The same by whichever limit allows the least risk. */
export function strictestSizing(
  asked: Asked,
  answer: SizingAnswer | null,
  limits: readonly RiskLimit[],
  confidence: InsightsPrefs['confidence'],
): { limit: RiskLimit; sizing: SizingState } {
  const underEach = limits.map((limit) => {
    const runs = answer?.[limit.isDaily ? 'days' : 'falls'] ?? null;
    return { limit, sizing: sizingOf(asked, runs, limit.share, confidence, limit.riskUnit === 'size') };
  });
  const most = ({ sizing: { sizing } }: { sizing: SizingState }) => sizing?.capped ?? 0;
  return underEach.reduce((strictest, next) => (most(next) < most(strictest) ? next : strictest));
}
