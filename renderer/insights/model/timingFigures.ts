import { partialShares, payingDayRule, payingLimit, payingPartial } from '../../../shared/edge/plan/offers';
import { riskLacking } from '../../../shared/edge/plan/riskLacking';
import { outcomesUnder, planTrades } from '../../../shared/edge/plan/tradingPlan';
import type { DayRuleKind, DayRules } from '../../../shared/edge/simulation/dayRuleRows';
import { earlyExits } from '../../../shared/edge/simulation/earlyExits';
import { type PartialTable, partialRows } from '../../../shared/edge/simulation/partialRows';
import type { RunInput } from '../../../shared/edge/simulation/runRules';
import type { OrderedTrades } from '../../../shared/edge/simulation/simulate';
import { stopAfterRows } from '../../../shared/edge/stopAfterRows';
import type { ValueFunction } from '../../../shared/stats/valueFunction';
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

/** What each trade counts for where a rule is held against all trades of a day, those without a risk among them. */
const dayValueOf = keepLast(function* (trades: readonly StoredTrade[], { unit, rMode, of, value }: PageResultUnit) {
  if (unit !== 'r') return value;
  yield;
  const { rOf } = outcomesUnder(trades, null, rMode);
  return (trade: StoredTrade) => of(trade) ?? rOf(trade) ?? 0;
});

const frequencyOf = keepLast(function* (trades: readonly StoredTrade[], dayValue: ValueFunction) {
  yield;
  const stopAfter = stopAfterRows(trades, dayValue);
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

const earlyExitsOf = keepLast(function* (trades: readonly StoredTrade[]) {
  yield;
  return earlyExits(trades);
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
    earlyExits: yield* earlyExitsOf(trades),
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
  dayValue: ValueFunction;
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
  const dayValue = yield* dayValueOf(trades, unit);
  const measured = traded.input.returns.filter((perDollar) => !Number.isNaN(perDollar)).length;
  const lacks = riskLacking(measured, minTrades);
  return {
    traded,
    dayValue,
    frequency: yield* frequencyOf(trades, dayValue),
    lacks,
    dayRules: { loss: dayRulesOf(lacks ? null : rules, 'loss'), profit: dayRulesOf(lacks ? null : rules, 'profit') },
    partials: yield* partialsOf(lacks ? NO_TRADES : trades, partialShare, minTrades, unit.rMode),
  };
});

function dayRulesOf(both: DayRulesOfBothKinds | null, kind: DayRuleKind) {
  const rules = both?.[kind] ?? NOTHING_TRIED;
  return { ...rules, none: rules.rows[0]?.total ?? 0, pays: payingDayRule(rules) };
}
