import { expect, it } from 'vitest';
import { testRules } from '../../prop/testAccount';
import { testTrade } from '../../stats/testTrade';
import { tradedDays } from '../days/tradedDays';
import { checkGoals } from './checkGoals';
import { compareCandidates, type GoalCandidate } from './compareCandidates';
import type { EdgeGoal } from './edgeGoals';
import { findRules } from './findRules';
import type { GoalMetrics } from './measure';
import { type RuleVariation, variationsAround } from './variationsAround';

const profit: EdgeGoal = { kind: 'profitTarget', value: 1000, strict: false };
const drawdown: EdgeGoal = { kind: 'maxDrawdown', value: 500, strict: false };
const low: EdgeGoal = { kind: 'minimizeDrawdown', value: null, strict: false };
const passing: EdgeGoal = { kind: 'passProbability', value: 80, strict: false };
const strict = (goal: EdgeGoal): EdgeGoal => ({ ...goal, strict: true });

it('tries six risks with every combination of day rules', () => {
  const grid = variationsAround(100);
  expect(grid).toHaveLength(288);
  expect([...new Set(grid.map(({ risk }) => risk))]).toEqual([25, 50, 75, 100, 150, 200]);
  expect(grid[1]).toEqual({ risk: 25, rules: { maxTrades: null, lossLimit: null, profitStop: 50 } });
  expect(grid.at(-1)).toEqual({ risk: 200, rules: { maxTrades: 3, lossLimit: 600, profitStop: 600 } });
});

it.each([
  { name: 'exactly its value', goal: profit, metrics: { profitTarget: 1000 }, expected: { status: 'met' } },
  {
    name: 'an endless measure at a limit',
    goal: drawdown,
    metrics: { maxDrawdown: Infinity },
    expected: { status: 'missed' },
  },
  {
    name: 'no value',
    goal: { ...profit, value: null },
    metrics: { profitTarget: 5 },
    expected: { note: 'no value set', achieved: 5 },
  },
  { name: 'nothing measured', goal: profit, metrics: {}, expected: { note: 'needs at least 10 trading days' } },
  {
    name: 'its measure missing',
    goal: { ...drawdown, kind: 'riskOfRuin' as const },
    metrics: { profitTarget: 1 },
    expected: { status: 'unmeasured', note: 'needs a maximum drawdown limit' },
  },
])('checks a goal with $name', ({ goal, metrics, expected }) => {
  expect(checkGoals([goal], metrics)).toMatchObject([expected]);
});

const plain = variationsAround(100)[0];

it.each<{ name: string; goals: EdgeGoal[]; better: GoalMetrics; worse: GoalMetrics; rules?: Partial<RuleVariation>[] }>(
  [
    {
      name: 'a strict goal before a more important one',
      goals: [profit, strict(drawdown)],
      better: { profitTarget: 10, maxDrawdown: 400 },
      worse: { profitTarget: 2000, maxDrawdown: 600 },
    },
    {
      name: 'the more important goal',
      goals: [profit, drawdown],
      better: { profitTarget: 1000, maxDrawdown: 900 },
      worse: { profitTarget: 999, maxDrawdown: 100 },
    },
    {
      name: 'the lower drawdown before the higher profit',
      goals: [profit, low],
      better: { profitTarget: 1000, minimizeDrawdown: 90 },
      worse: { profitTarget: 5000, minimizeDrawdown: 91 },
    },
    {
      name: 'the higher profit',
      goals: [drawdown],
      better: { profitTarget: 2, maxDrawdown: 9 },
      worse: { profitTarget: 1, maxDrawdown: 1 },
    },
    { name: 'the lower risk', goals: [], better: {}, worse: {}, rules: [{ risk: 25 }, { risk: 50 }] },
  ],
)('prefers $name', ({ goals, better, worse, rules = [] }) => {
  const [a, b] = [better, worse].map((metrics, place): GoalCandidate => {
    if (!plain) throw new Error('the grid is never empty');
    return { variation: { ...plain, ...rules[place] }, metrics, checks: checkGoals(goals, metrics) };
  });
  if (!a || !b) throw new Error('two candidates');
  expect(compareCandidates(a, b)).toBeLessThan(0);
  expect(compareCandidates(b, a)).toBeGreaterThan(0);
});

const search = {
  // Twelve days that lose 1R and then win 2R.
  traded: tradedDays(
    Array.from({ length: 24 }, (_, place) =>
      testTrade({
        id: place,
        entryTime: `2025-03-${String(3 + Math.floor(place / 2)).padStart(2, '0')}T1${place % 2}:00:00`,
        riskOverride: 100,
        grossPnl: place % 2 === 0 ? -100 : 200,
        maxOpenLoss: place % 2 === 0 ? -100 : 0,
      }),
    ),
  ),
  usualRisk: 100,
  flatPerTradingDay: 0,
  evaluation: null,
};

it('finds the rules that meet the most important goals, and what the others would cost', () => {
  const goals: EdgeGoal[] = [
    { ...drawdown, value: 50 },
    { ...profit, value: 2400 },
    strict({ ...low, kind: 'sharpe' }),
  ];
  // Every day makes 1R and comes down by 1R on the way: 2,400 in twelve days take a risk of 200.
  expect(findRules({ ...search, goals })).toMatchObject({
    best: { variation: { risk: 50 }, metrics: { profitTarget: 600, maxDrawdown: 50 } },
    infeasible: false,
    unverified: [{ kind: 'sharpe' }],
    tradeOffs: [
      {
        goal: { kind: 'profitTarget' },
        candidate: { variation: { risk: 200 } },
        gives: [{ goal: { kind: 'maxDrawdown' } }],
      },
    ],
    tried: 288,
  });
});

// At most 200 a day: 4,000 take 20 days, more than the record has.
it.each([
  { days: 20, most: null, chance: 100 },
  { days: 19, most: null, chance: 0 },
  { days: 20, most: 19, chance: 0 },
])('gives an evaluation its $days days, and a goal the say of at most $most', ({ days, most, chance }) => {
  const evaluation = { rules: testRules({ profitTarget: 4000 }), days };
  const goals: EdgeGoal[] = [passing, { kind: 'maxTradingDays', value: most, strict: false }];
  expect(findRules({ ...search, goals, evaluation })?.best.metrics.passProbability).toBe(chance);
});

it('answers the same in a worker, and nothing when no trade has a risk', () => {
  const goals = [profit, drawdown, low];
  expect(findRules(structuredClone({ ...search, goals }))).toEqual(findRules({ ...search, goals }));
  expect(findRules({ ...search, goals, traded: tradedDays([testTrade()]) })).toBeNull();
});
