import { partialShares, payingDayRule, payingLimit, payingPartial } from '../../../shared/edge/plan/offers';
import { riskLacking } from '../../../shared/edge/plan/riskLacking';
import { planTrades } from '../../../shared/edge/plan/tradingPlan';
import type { DayRuleKind, DayRules } from '../../../shared/edge/simulation/dayRuleRows';
import { type PartialTable, partialRows } from '../../../shared/edge/simulation/partialRows';
import type { RunInput } from '../../../shared/edge/simulation/runRules';
import type { OrderedTrades } from '../../../shared/edge/simulation/simulate';
import { stopAfterRows } from '../../../shared/edge/stopAfterRows';
import type { RMode } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { InParts, ResultOf } from '../../../shared/values/inParts';
import type { PageResultUnit } from '../../journal/resultUnit';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';
import type { DayRulesOfBothKinds } from './dayRules.worker';

export const DAY_RULES = workerTask<RunInput, DayRulesOfBothKinds>(
  () => new Worker(new URL('./dayRules.worker.ts', import.meta.url), { type: 'module' }),
);

/** The trades as numbers, which the search for a plan needs too. */
export const tradedOf = keepLast(function* (trades: readonly StoredTrade[], rMode: RMode) {
  yield;
  return planTrades(trades, null, rMode);
});

// Of all trades: one without an R adds nothing, but it is one of its day.
const frequencyOf = keepLast(function* (trades: readonly StoredTrade[], { value }: PageResultUnit) {
  yield;
  const stopAfter = stopAfterRows(trades, value);
  return { ...stopAfter, all: stopAfter.rows.at(-1), pays: payingLimit(stopAfter) };
});

const partialTablesOf = keepLast(function* (trades: readonly StoredTrade[], ownShare: number, rMode: RMode) {
  const tried: { share: number; table: PartialTable }[] = [];
  for (const share of partialShares(ownShare)) {
    yield;
    tried.push({ share, table: partialRows(trades, share, rMode) });
  }
  return tried;
});

const partialsOf = keepLast(function* (
  trades: readonly StoredTrade[],
  ownShare: number,
  minTrades: number,
  rMode: RMode,
) {
  const tried = yield* partialTablesOf(trades, ownShare, rMode);
  yield;
  const own = tried.filter(({ share }) => share === ownShare);
  // Few trades that ran far prove nothing to plan by.
  const offered = payingPartial(tried, ownShare, minTrades);
  return {
    tried,
    own: own[0],
    ownPays: payingPartial(own, ownShare),
    pays: payingPartial(tried, ownShare),
    offered,
    withPartial: offered && planTrades(trades, offered, rMode),
  };
});

const NO_TRADES: readonly StoredTrade[] = [];
const NOTHING_TRIED: DayRules = { rows: [], best: null };

export type TimingFigures = {
  traded: OrderedTrades;
  frequency: ResultOf<typeof frequencyOf>;
  /** What the figures in R lack, if they do. */
  lacks: string | null;
  dayRules: Record<DayRuleKind, ReturnType<typeof dayRulesOf>>;
  partials: ResultOf<typeof partialsOf>;
};

/** When stopping for the day, or taking some off early, would have paid. `pays` is what did, null when nothing did. */
export const timingOf = keepLast(function* (
  trades: readonly StoredTrade[],
  unit: PageResultUnit,
  rules: DayRulesOfBothKinds,
  partialShare: number,
  minTrades: number,
): InParts<TimingFigures> {
  const traded = yield* tradedOf(trades, unit.rMode);
  const lacks = riskLacking(traded.input.returns.filter((perDollar) => !Number.isNaN(perDollar)).length, minTrades);
  return {
    traded,
    frequency: yield* frequencyOf(trades, unit),
    lacks,
    dayRules: { loss: dayRulesOf(lacks ? null : rules, 'loss'), profit: dayRulesOf(lacks ? null : rules, 'profit') },
    partials: yield* partialsOf(lacks ? NO_TRADES : trades, partialShare, minTrades, unit.rMode),
  };
});

function dayRulesOf(both: DayRulesOfBothKinds | null, kind: DayRuleKind) {
  const rules = both?.[kind] ?? NOTHING_TRIED;
  return { ...rules, none: rules.rows[0]?.total ?? 0, pays: payingDayRule(rules) };
}
