/*
 * Turns trades into the groups of the insights, in stages that build on each other. overallOf
 * picks the trades that count, groupingOf adds the dimensions and the table, and groupsOf,
 * rankedOf and likelyOf read their groups from that. The stages are generators that pause at each
 * yield, so a long run can be done in parts, and keepLast holds on to a stage's last answer. A
 * change of one setting thus needs only the stages that take it. The search for combinations runs
 * in a worker, between comboQuestion and likelyOf.
 */
import { bestOfEach } from '../../../shared/edge/bestOfEach';
import type { ComboPart } from '../../../shared/edge/combos/comboParts';
import { type ComboTable, comboTable, withoutCombos } from '../../../shared/edge/combos/comboTable';
import { customCombo } from '../../../shared/edge/combos/customCombo';
import { type DimensionGroups, groupsOfTable } from '../../../shared/edge/combos/groupsOfTable';
import {
  type ComboQuestion,
  joinLikely,
  type LikelyCombos,
  splitLikely,
} from '../../../shared/edge/combos/likelyCombos';
import { likelyGroups } from '../../../shared/edge/combos/likelyGroups';
import type { Dimension, SuggestedRule } from '../../../shared/edge/dimension';
import { dimensionsOf } from '../../../shared/edge/dimensionsOf';
import { type EdgeGroup, withMinTrades } from '../../../shared/edge/edgeGroups';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { rankGroups } from '../../../shared/edge/rankGroups';
import { wonOnly } from '../../../shared/edge/wonOnly';
import { type PerformanceStats, performanceStats } from '../../../shared/stats/performanceStats';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { breakevenLeftOut } from '../../journal/breakevenLeftOut';
import type { PageResultUnit } from '../../journal/resultUnit';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';

/**
 * The search can be split into parts whose findings are joined again.
 */
export const COMBO_SEARCH = workerTask<ComboQuestion, LikelyCombos>(
  () => new Worker(new URL('./comboSearch.worker.ts', import.meta.url), { type: 'module' }),
  {
    // The size of a question, measured in trades; the same count is given to prepare in
    // groupingOf.
    tradesOf: ({ table }) => table.outcomes.length,
    split: splitLikely,
    // Joining needs the table of the question as well, since the parts' findings are weighed
    // together against it.
    join: (found, { table }) => joinLikely(found, table),
  },
);

/** The trades that have a result in the unit, and what they came to. */
export type Overall = {
  /**
   * Figures that must agree with overall have to be made from these, not from the trades passed
   * in.
   */
  counted: readonly StoredTrade[];
  overall: PerformanceStats;
  /** What the figures come from, and leave out, where that isn't all trades. */
  coverage: string | null;
  leftOut: string | null;
};

/**
 * Pauses around the statistics, the heavy step for a long journal. The texts at the end look at
 * the trades passed in, as they tell what was left out of counted.
 */
export const overallOf = keepLast(function* (trades: readonly StoredTrade[], unit: PageResultUnit) {
  const counted = unit.counted(trades);
  yield;
  const overall = performanceStats(counted, unit.value);
  yield;
  return {
    counted,
    overall,
    coverage: unit.coverage(trades),
    leftOut: breakevenLeftOut(trades, unit),
  } satisfies Overall;
});

/** All that groups are made from. */
type Grouping = Overall & { dimensions: readonly Dimension[]; table: ComboTable; unit: PageResultUnit };

/**
 * Kept apart from groupingOf because it doesn't take the unit: after a change of unit the
 * dimensions needn't be made again.
 */
const keptDimensions = keepLast(dimensionsOf);

export const groupingOf = keepLast(function* (
  trades: readonly StoredTrade[],
  unit: PageResultUnit,
  tagGroups: readonly TagGroup[],
  sessions: readonly SessionTime[],
) {
  // yield* passes the pauses of the inner stage on and then gives its result.
  const overall = yield* overallOf(trades, unit);
  // Told as soon as the count is known, while the dimensions and the table are still to be made.
  COMBO_SEARCH.prepare(overall.counted.length);
  // Of all trades: the plan's rules sort those without a result in the unit too.
  const dimensions = yield* keptDimensions(trades, tagGroups, sessions);
  // Made from the counted trades only, unlike the dimensions.
  const table = yield* comboTable(overall.counted, dimensions, unit.value);
  return { ...overall, dimensions, table, unit } satisfies Grouping;
});

/** A combination of the trader's own. */
type CustomGroup = { parts: readonly ComboPart[]; group: EdgeGroup };

// The figures of a group don't depend on how many trades it should have.
const allGroups = keepLast(({ table, counted, dimensions, unit }: Grouping) =>
  groupsOfTable(table, counted, dimensions, unit.value, 1),
);

/** Every group of the page but those that are searched for. */
export const groupsOf = keepLast(function* (
  grouping: Grouping,
  tagGroups: readonly TagGroup[],
  minTrades: number,
  customCombos: InsightsPrefs['customCombos'],
) {
  const { counted, dimensions, unit } = grouping;
  const all = yield* allGroups(grouping);
  // The minimum is applied after the grouping. Going from 10 to 20 trades leaves allGroups with
  // the same argument, and only this step runs again.
  const byDimension = all.map(({ dimension, groups }) => ({ dimension, groups: withMinTrades(groups, minTrades) }));
  const customGroups: CustomGroup[] = [];
  // Pauses before each combination, as the trader may have many. One that yields no group is
  // skipped, and the parts stay beside the group so that it can be traced back to them.
  for (const parts of customCombos) {
    yield;
    const group = customCombo(counted, dimensions, parts, unit.value, minTrades);
    if (group) customGroups.push({ parts, group });
  }
  // A dimension without suggests lets its groups through; an answer of false still counts, since
  // ?? replaces only null and undefined.
  const suggestedTo = (rule: SuggestedRule) =>
    byDimension.flatMap(({ dimension, groups }) => groups.filter(({ key }) => dimension.suggests?.(key, rule) ?? true));
  return {
    byDimension,
    /** Those that stand out among the groups that a plan may suggest. */
    suggestible: {
      best: rankGroups(suggestedTo('focus'), counted.length).best,
      worst: rankGroups(suggestedTo('avoid'), counted.length).worst,
    },
    highlights: bestOfEach(
      dimensions,
      new Map(byDimension.map(({ dimension, groups }) => [dimension.id, groups])),
      tagGroups,
    ),
    customGroups,
  };
});

/**
 * Asks the whole journal rather than the filtered trades, so a change of filter doesn't alter
 * which groups are left out.
 */
export const wonOnlyOf = keepLast(function* (tagGroups: readonly TagGroup[], allTrades: readonly StoredTrade[]) {
  yield;
  return wonOnly(tagGroups, allTrades);
});

/** The groups that stand out. */
export const rankedOf = keepLast(function* (
  byDimension: readonly DimensionGroups[],
  counted: readonly StoredTrade[],
  isWonOnly: ReturnType<typeof wonOnly>,
) {
  yield;
  // Leaves groups out of the ranking only; the breakdown tables still list them.
  const telling = byDimension.flatMap(({ groups }) => groups.filter((group) => !isWonOnly(group)));
  return rankGroups(telling, counted.length);
});

/** What combinations are looked for in. */
export const combinedOf = keepLast(function* ({ table, dimensions }: Grouping, isWonOnly: ReturnType<typeof wonOnly>) {
  yield;
  return withoutCombos(table, dimensions, isWonOnly);
});

/** Held by the search's answer: the same question again is the same object. */
export const comboQuestion = keepLast(function* (table: ComboTable, minTrades: number) {
  yield;
  return { table, minTrades } satisfies ComboQuestion;
});

/**
 * Has the same lists as the search's answer, but with full groups that can be drawn and opened.
 */
export type Likely = Record<keyof LikelyCombos, readonly EdgeGroup[]>;

export const likelyOf = keepLast(function* (found: LikelyCombos, grouping: Grouping, minTrades: number) {
  const { table, counted, dimensions, unit, overall } = grouping;
  // Without a win rate the usual one counts as zero.
  const setting = { value: unit.value, minTrades, usual: overall.winRate ?? 0 };
  // The search's answer is turned back into groups with their trades here, one list at a time with
  // a pause between.
  const shown = (combos: LikelyCombos['wins']) => likelyGroups(combos, table, counted, dimensions, setting);
  const wins = shown(found.wins);
  yield;
  const losses = shown(found.losses);
  yield;
  return { wins, losses, avoidable: shown(found.avoidable) } satisfies Likely;
});
