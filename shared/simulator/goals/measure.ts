import type { PropRules } from '../../prop/propRules';
import { rewardToRisk } from '../../stats/ratios';
import { roundCents } from '../../values/money';
import { percentile } from '../../values/percentile';
import { percentOf } from '../../values/percentOf';
import { seededRandom } from '../../values/seededRandom';
import { accountDays } from '../campaign/accountDays';
import { playAccount } from '../campaign/playAccount';
import type { SimDays } from '../days/simDays';
import { dayLog, toCents } from '../drawdown/dayLog';
import { drawDays } from '../drawdown/drawDays';
import { pathDrawdown } from '../drawdown/pathDrawdown';
import { type EdgeGoal, type GoalKind, goalValue } from './edgeGoals';
import { replayRun } from './replayRun';

/** The fewest days from which anything is measured. */
export const MIN_GOAL_DAYS = 10;
/** The fewest runs with a figure for its median to count. */
export const MIN_CONDITIONAL_RUNS = 20;

export type GoalRunOptions = {
  runs: number;
  seed: number;
  /** Trading days in each run. */
  horizon: number;
  /** Weekdays without trades for each trading day of the record. */
  flatPerTradingDay: number;
  /** A prop firm's evaluation, and the trading days that it may take. */
  evaluation: { rules: PropRules; days: number } | null;
};

/** The figure of each kind; a missing one can't be measured, and an endless one is infinite. */
export type GoalMetrics = Partial<Record<GoalKind, number>>;

/** The days of every run, one run after the other: the same for all rule sets with equally many days. */
export function drawRuns(count: number, { runs, seed, horizon }: GoalRunOptions): Uint32Array {
  return drawDays(new Uint32Array(runs * horizon), count, seededRandom(seed));
}

/** How the days do on every kind of goal when they come again in a random order. */
export function measure(
  days: SimDays,
  goals: readonly EdgeGoal[],
  options: GoalRunOptions,
  drawn = drawRuns(days.ends.length, options),
): GoalMetrics {
  const { runs, horizon } = options;
  if (days.ends.length < MIN_GOAL_DAYS || runs < 1 || horizon < 1) return {};
  const target = goalValue(goals, 'profitTarget');
  const limit = goalValue(goals, 'maxDrawdown');
  const log = dayLog(days);
  const flatDays = horizon * Math.max(0, options.flatPerTradingDay);
  const targetCents = target === null ? Number.POSITIVE_INFINITY : toCents(target);
  const results = Array.from({ length: runs }, (_, run) => {
    const order = drawn.subarray(run * horizon, (run + 1) * horizon);
    return {
      ...replayRun(log, order, targetCents, flatDays),
      ...pathDrawdown(log, { daily: null, max: limit }, order),
    };
  });

  const inProfit = results.filter(({ profit }) => profit > 0);
  const drawdown = roundCents(percentile(sorted(results.map((run) => run.maxDrawdownIntraday)), 0.9));
  const passed = results.filter(
    ({ targetDay, maxTouchDay }) => targetDay !== null && (maxTouchDay === null || maxTouchDay > targetDay),
  );
  const profit = roundCents(middle(results.map(({ profit }) => profit)) / 100);
  const targetDay = () => Math.round(middle(results.map((run) => run.targetDay ?? Number.POSITIVE_INFINITY)));
  const metrics: Record<GoalKind, number | null> = {
    profitTarget: profit,
    // The wildest risk touches the target soonest, and has lost the profit again at the end.
    maxTradingDays: target === null ? null : profit < target ? Number.POSITIVE_INFINITY : targetDay(),
    passProbability: options.evaluation
      ? percentOf(passedEvaluations(days, options, options.evaluation) / runs)
      : target === null
        ? null
        : percentOf(passed.length / runs),
    dailyDrawdown: roundCents(percentile(sorted(results.map((run) => run.worstDayIntraday)), 0.9)),
    maxDrawdown: drawdown,
    minimizeDrawdown: drawdown,
    riskOfRuin: limit === null ? null : percentOf(results.filter((run) => run.maxTouchDay !== null).length / runs),
    consistency: usual(
      inProfit.map(({ bestDay, profit }) => (bestDay / profit) * 100),
      10,
    ),
    sharpe: usual(results.map((run) => run.sharpe)),
    sortino: usual(results.map((run) => run.sortino)),
    rewardRisk: rounded(rewardToRisk([...days.net])),
    recoveryFactor: usual(results.map(({ profit, maxDrawdown }) => recovery(profit / 100, maxDrawdown))),
  };
  return Object.fromEntries(Object.entries(metrics).filter(([, figure]) => figure !== null));
}

function passedEvaluations(
  days: SimDays,
  { runs, seed }: GoalRunOptions,
  { rules, days: maxDays }: NonNullable<GoalRunOptions['evaluation']>,
): number {
  const random = seededRandom(seed + 1);
  const ready = accountDays(rules, days);
  const nextDay = () => Math.floor(random() * days.ends.length);
  let passed = 0;
  for (let run = 0; run < runs; run += 1) {
    if (playAccount(ready, nextDay, { maxDays }).outcome === 'passed') passed += 1;
  }
  return passed;
}

function recovery(profit: number, fall: number): number | null {
  if (fall > 0) return profit / fall;
  return profit > 0 ? Number.POSITIVE_INFINITY : null;
}

function sorted(values: readonly number[]): Float64Array {
  return Float64Array.from(values).sort();
}

/** The median. Between two endless values no rank can be told, so the middle ones are taken as they are. */
function middle(values: readonly number[]): number {
  const ascending = sorted(values);
  const half = (ascending.length - 1) / 2;
  return ((ascending[Math.floor(half)] ?? 0) + (ascending[Math.ceil(half)] ?? 0)) / 2;
}

/** The median of the runs that have a figure, when they are enough. */
function usual(values: readonly (number | null)[], steps = 100): number | null {
  const known = values.filter((value) => value !== null);
  return known.length < MIN_CONDITIONAL_RUNS ? null : rounded(middle(known), steps);
}

function rounded(value: number | null, steps = 100): number | null {
  return value === null ? null : Math.round(value * steps) / steps;
}
