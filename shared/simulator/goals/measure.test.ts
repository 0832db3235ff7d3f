/*
 * Tests how day rules cut a day short, what `measure` makes of the days that remain, and whether
 * `replayRun` agrees with the statistics. Most expected figures hold for any draw, because the
 * days are alike or the outcome is beyond doubt.
 */
import { expect, it } from 'vitest';
import { sharpeRatio, sortinoRatio } from '../../stats/ratios';
import { randomDays, simDays } from '../days/testDays';
import { dayLog } from '../drawdown/dayLog';
import type { EdgeGoal, GoalKind } from './edgeGoals';
import { type GoalRunOptions, measure } from './measure';
import { replayRun } from './replayRun';
import { type DayRules, underDayRules } from './underDayRules';

const off: DayRules = { maxTrades: null, lossLimit: null, profitStop: null };
/**
 * Fifty runs are more than `MIN_CONDITIONAL_RUNS`, so a median isn't refused for want of runs.
 * Without an evaluation, the chance of passing comes from the profit target and the drawdown
 * limit.
 */
const options: GoalRunOptions = { runs: 50, seed: 1, horizon: 12, flatPerTradingDay: 0, evaluation: null };

const goals = (values: Partial<Record<GoalKind, number>>): EdgeGoal[] =>
  Object.entries(values).flatMap(([kind, value]) => (isKind(kind) ? [{ kind, value, strict: false }] : []));
const isKind = (kind: string): kind is GoalKind => kind !== '';

/**
 * Equal days make every drawn order the same run: twelve days of 100 give 1,200, and the best day
 * is 100 / 1,200 = 8.3% of it.
 */
const alike = (...day: Parameters<typeof simDays>[0]) => simDays(...Array.from({ length: 12 }, () => day));

it.each([
  { name: 'after the trade that crosses the loss limit', day: [-100, -150, 400], rules: { lossLimit: 200 }, kept: 2 },
  {
    name: 'at a limit reached in odd cents',
    day: [-195.23, -158.82, -145.95, -100],
    rules: { lossLimit: 500 },
    kept: 3,
  },
  { name: 'at the profit stop', day: [400, -50], rules: { profitStop: 300 }, kept: 1 },
  { name: 'at the number of trades', day: [1, 2, 3], rules: { maxTrades: 1 }, kept: 1 },
  { name: 'never without a limit', day: [-1000, 5000, 1], rules: {}, kept: 3 },
])('stops the day $name', ({ day, rules, kept }) => {
  // The second day shows that the rules start afresh each morning. In the first case −100 − 150 =
  // −250 crosses 200, so two trades stay and the day ends at 2, the next at 3.
  const days = underDayRules(simDays(day, [7]), { ...off, ...rules });
  expect([...days.net]).toEqual([...day.slice(0, kept), 7]);
  expect([...days.ends]).toEqual([kept, kept + 1]);
});

it.each([
  {
    name: 'a limit touched on the day of the target',
    days: alike({ net: 500, mae: -100 }),
    goals: goals({ profitTarget: 500, maxDrawdown: 100 }),
    expected: { maxTradingDays: 1, passProbability: 0, riskOfRuin: 100, maxDrawdown: 100, dailyDrawdown: 100 },
  },
  {
    name: 'nothing but gains',
    days: simDays(...Array.from({ length: 12 }, (_, day) => [100 + day])),
    goals: goals({ profitTarget: 1_000_000 }),
    expected: {
      maxTradingDays: Number.POSITIVE_INFINITY,
      passProbability: 0,
      sortino: Number.POSITIVE_INFINITY,
      rewardRisk: Number.POSITIVE_INFINITY,
      recoveryFactor: Number.POSITIVE_INFINITY,
    },
  },
  {
    name: 'a target that most runs reach, and lose again',
    days: simDays(...Array.from({ length: 12 }, (_, day) => [day % 2 === 0 ? 500 : -500])),
    goals: goals({ profitTarget: 500 }),
    expected: { profitTarget: 0, maxTradingDays: Number.POSITIVE_INFINITY },
  },
  {
    name: 'days that are all the same',
    days: alike(100),
    goals: goals({}),
    expected: { profitTarget: 1200, consistency: 8.3, sharpe: undefined, maxTradingDays: undefined },
  },
  { name: 'fewer than 10 days', days: simDays([1], [2]), goals: goals({ profitTarget: 1 }), expected: {} },
])('measures $name', ({ days, goals, expected }) => {
  const metrics = measure(days, goals, options);
  // Merged both ways, only the keys of `expected` are compared. One expected as undefined fails if
  // it was measured after all.
  expect({ ...expected, ...metrics }).toEqual({ ...metrics, ...expected });
});

it('finds the same ratios in one pass as the statistics do', () => {
  const log = dayLog(randomDays(40, 5));
  // 7 and 40 share no factor, so the first 40 places visit each day once and the last 20 repeat
  // some, as a random draw would.
  const order = Uint32Array.from({ length: 60 }, (_, place) => (place * 7) % 40);
  const results = [...order].map((day) => log.closes[day] ?? 0);
  const run = replayRun(log, order, Number.POSITIVE_INFINITY, 6.5);
  expect(run.sharpe).toBeCloseTo(sharpeRatio(results, 6.5).value ?? 0, 9);
  expect(run.sortino).toBeCloseTo(sortinoRatio(results, 6.5).value ?? 0, 9);
});
