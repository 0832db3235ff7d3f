/*
 * Tests the search for rules from its parts up to `findRules`: the grid of variations, the checks,
 * the order of two candidates, the second look in more runs, then whole searches. The earlier
 * tests build candidates by hand from metrics, so no simulation is needed. The searches use
 * made-up trades; where all days are alike, a run's total depends on the risk and the day rules,
 * not on the draw.
 */
import { expect, it } from 'vitest';
import { testRules } from '../../prop/testAccount';
import { testTrade } from '../../stats/testTrade';
import { tradedDays } from '../days/tradedDays';
import { checkGoals } from './checkGoals';
import { compareCandidates } from './compareCandidates';
import type { EdgeGoal } from './edgeGoals';
import { findRules } from './findRules';
import type { GoalMetrics } from './measure';
import { optimize } from './optimize';
import { riskAllowance } from './riskAllowance';
import type { GoalCandidate } from './ruleTrials';
import { variationsAround } from './variationsAround';

const profit: EdgeGoal = { kind: 'profitTarget', value: 1000, strict: false };
const drawdown: EdgeGoal = { kind: 'maxDrawdown', value: 500, strict: false };
const low: EdgeGoal = { kind: 'minimizeDrawdown', value: null, strict: false };
const strict = (goal: EdgeGoal): EdgeGoal => ({ ...goal, strict: true });

it('tries six risks with every combination of day rules', () => {
  const grid = variationsAround(100);
  // Six risks with 48 combinations of day rules each.
  expect(grid).toHaveLength(288);
  expect([...new Set(grid.map(({ risk }) => risk))]).toEqual([25, 50, 75, 100, 150, 200]);
  // The profit stop varies fastest, and the limits grow with the risk: 50 is twice 25, and the 600
  // of the last entry is three times 200.
  expect(grid[1]).toEqual({ risk: 25, rules: { maxTrades: null, lossLimit: null, profitStop: 50 } });
  expect(grid.at(-1)).toEqual({ risk: 200, rules: { maxTrades: 3, lossLimit: 600, profitStop: 600 } });
  // The second argument is the least risk that can be traded, so the grid no longer starts at 25.
  expect(variationsAround(100, 75)[0]?.risk).toBe(75);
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
  {
    name: 'nothing measured',
    goal: profit,
    metrics: {},
    expected: { note: 'needs at least 10 trading days with a risk' },
  },
  {
    name: 'its measure missing',
    goal: { ...drawdown, kind: 'riskOfRuin' as const },
    metrics: { profitTarget: 1 },
    expected: { status: 'unmeasured', note: 'needs a maximum drawdown limit' },
  },
])('checks a goal with $name', ({ goal, metrics, expected }) => {
  // Only the named fields are compared, so a case can leave out the status where its note tells
  // enough.
  expect(checkGoals([goal], metrics)).toMatchObject([expected]);
});

const passing: EdgeGoal = { kind: 'passProbability', value: 80, strict: false };
/**
 * The checks are derived from the same metrics, so that statuses and figures can't disagree. With
 * `isLucky` false on both sides, luck doesn't decide between two of these.
 */
const candidate = (goals: EdgeGoal[], metrics: GoalMetrics, risk = 25): GoalCandidate => ({
  variation: { risk, rules: { maxTrades: null, lossLimit: null, profitStop: null } },
  metrics,
  checks: checkGoals(goals, metrics),
  isLucky: false,
});

type Preference = {
  name: string;
  goals: EdgeGoal[];
  better: GoalMetrics;
  worse: GoalMetrics;
  /**
   * The risk of the better one, then of the worse; both are 25 where none are given, which leaves
   * the choice to the goals and figures.
   */
  risks?: [number, number];
};

it.each<Preference>([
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
  { name: 'the lower risk', goals: [], better: {}, worse: {}, risks: [25, 50] },
  {
    name: 'the nearer to a limit on losses that neither keeps, before the more profitable',
    goals: [drawdown, profit],
    better: { profitTarget: 10, maxDrawdown: 600 },
    worse: { profitTarget: 2000, maxDrawdown: 700 },
  },
  {
    name: 'the nearer to passing a firm’s evaluation',
    goals: [passing],
    better: { profitTarget: 10, passProbability: 60 },
    worse: { profitTarget: 20, passProbability: 50 },
  },
  {
    name: 'the usual risk to coming nearer to an evaluation that none pass often enough',
    goals: [passing, drawdown],
    better: { profitTarget: 10, passProbability: 50, maxDrawdown: 900 },
    worse: { profitTarget: 20, passProbability: 60, maxDrawdown: 800 },
    risks: [100, 200],
  },
  {
    name: 'the usual risk where a firm’s evaluation is passed often enough',
    goals: [passing],
    better: { profitTarget: 10, passProbability: 95 },
    worse: { profitTarget: 20, passProbability: 80 },
    risks: [100, 200],
  },
  {
    name: 'a kept limit on losses to a better chance with the trader’s own money',
    goals: [profit, passing, drawdown],
    better: { profitTarget: 10, passProbability: 10, maxDrawdown: 400 },
    worse: { profitTarget: -900, passProbability: 30, maxDrawdown: 3000 },
    risks: [25, 200],
  },
  {
    name: 'the usual risk where nothing holds the losses',
    goals: [{ ...profit, value: null }],
    better: { profitTarget: 10 },
    worse: { profitTarget: 20 },
    risks: [100, 150],
  },
  {
    name: 'the usual risk where a target is out of reach',
    goals: [strict(profit), passing, drawdown],
    better: { profitTarget: 10, passProbability: 1, maxDrawdown: 100 },
    worse: { profitTarget: 20, passProbability: 1, maxDrawdown: 200 },
    risks: [100, 150],
  },
  {
    name: 'the usual risk to a higher chance of profit alone',
    goals: [profit, passing],
    better: { profitTarget: 10, passProbability: 1 },
    worse: { profitTarget: 20, passProbability: 2 },
    risks: [100, 150],
  },
  {
    name: 'no more risk than a target needs',
    goals: [profit],
    better: { profitTarget: 1000 },
    worse: { profitTarget: 2000 },
    risks: [150, 200],
  },
  {
    name: 'the higher profit at any risk where a goal holds the losses',
    goals: [drawdown],
    better: { profitTarget: 20, maxDrawdown: 500 },
    worse: { profitTarget: 10, maxDrawdown: 250 },
    risks: [200, 100],
  },
])('prefers $name', ({ goals, better, worse, risks = [25, 25] }) => {
  const a = candidate(goals, better, risks[0]);
  const b = candidate(goals, worse, risks[1]);
  // The usual risk is 100. Where 100 has to win over 200 although 200 comes nearer to passing, the
  // allowance must stay below 200; where a goal holds the losses, it must let 200 through, or the
  // higher profit would lose.
  const allowance = riskAllowance([a, b], 100);
  expect(compareCandidates(a, b, allowance)).toBeLessThan(0);
  // Asked the other way round the sign must turn, or the order after sorting would depend on where
  // the candidates started.
  expect(compareCandidates(b, a, allowance)).toBeGreaterThan(0);
});

// One candidate reaches 1,000 but breaks the strict limit by a dollar, the other keeps the limit
// and misses the profit by a dollar. Neither is a reason to allow more than the usual risk.
it('takes a target for out of reach that is met only against a strict goal', () => {
  const goals = [profit, strict(drawdown)];
  const [forbidden, allowed] = [
    candidate(goals, { profitTarget: 1000, maxDrawdown: 501 }),
    candidate(goals, { profitTarget: 999, maxDrawdown: 500 }),
  ];
  expect(riskAllowance([forbidden, allowed], 100)).toBe(100);
});

it.each([drawdown, strict(drawdown)])('takes the next rules where a goal fails in more runs', (goal) => {
  const goals = [goal];
  const [lucky, sure] = [
    candidate(goals, { profitTarget: 900, maxDrawdown: 490 }, 200),
    candidate(goals, { profitTarget: 500, maxDrawdown: 300 }, 100),
  ];
  // Stands in for the longer trial: the risk of 200 now falls by 510 and breaks the limit of 500,
  // while the risk of 100 falls by 310 and keeps it.
  const inMoreRuns = ({ variation }: GoalCandidate) =>
    candidate(goals, { profitTarget: variation.risk, maxDrawdown: variation.risk === 200 ? 510 : 310 }, variation.risk);
  // The first look prefers 200 for its profit of 900. The best must carry the figures of the
  // second look, hence a profit of 100 and not the 500 it came with.
  expect(optimize([lucky, sure], riskAllowance([lucky, sure], 100), inMoreRuns)).toMatchObject({
    best: { metrics: { profitTarget: 100, maxDrawdown: 310 } },
    infeasible: false,
  });
});

/** Twelve days of two trades that risk 100, and as many days on which no trade had a stop. */
const twelveDays = (first: number, second: (day: number) => number) =>
  tradedDays(
    Array.from({ length: 48 }, (_, place) => {
      // Two trades a day, at 10:00 and 11:00, make 24 days from the 3rd to the 26th. Only the
      // first twelve have a risk, so the later ones must not lengthen the runs.
      const day = Math.floor(place / 2);
      const grossPnl = place % 2 === 0 ? first : second(day);
      const entryTime = `2025-03-${String(3 + day).padStart(2, '0')}T1${place % 2}:00:00`;
      const riskOverride = day < 12 ? 100 : null;
      // A losing trade was at its worst when it closed, and a winning one was never under water,
      // so the fall within a day comes from the first trade's loss alone.
      return testTrade({ id: place, entryTime, riskOverride, grossPnl, maxOpenLoss: Math.min(0, grossPnl) });
    }),
  );

/**
 * At a risk of 100 each day loses 100, then wins 200: 100 a day and 1,200 in twelve days.
 */
const search = {
  traded: twelveDays(-100, () => 200),
  usualRisk: 100,
  leastRisk: 0,
  flatPerTradingDay: 0,
  evaluation: null,
};

it('finds the rules that meet the most important goals, and what the others would cost', () => {
  // The drawdown limit comes first and allows a risk of 50: −50 and +100 make 50 a day, 600 in
  // all. The target of 2,400 takes four times that risk and gives up the limit. The strict goal
  // has no value, so it is reported as unverified and doesn't make the search infeasible.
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

it.each([
  { name: 'no limit where the trades after it lost by chance', seconds: [-100, 90], goal: profit, maxTrades: null },
  { name: 'a limit where they surely lost', seconds: [-100, -50], goal: profit, maxTrades: 1 },
  { name: 'a limit where a goal holds the losses', seconds: [-100, 90], goal: drawdown, maxTrades: 1 },
])('finds $name', ({ seconds, goal, maxTrades }) => {
  // The first trade wins 50. Seconds of −100 and 90 lose 5 on average, so stopping after one trade
  // would show 600 instead of 540 in twelve days, a gain that may be mere chance. Seconds of −100
  // and −50 lose on every day.
  const traded = twelveDays(50, (day) => seconds[day % 2] ?? 0);
  // Out of the profit's reach, so that the rules nearest to it are named, too.
  const found = findRules({ ...search, traded, goals: [{ ...goal, value: 50_000 }] });
  const named = [found?.best, ...(found?.tradeOffs ?? []).map(({ candidate }) => candidate)];
  const rules = { maxTrades, lossLimit: null, profitStop: null };
  // The trade-offs must agree with the best on the day rules, not only the best itself. A search
  // that found nothing fails here, too, as its one entry has no rules.
  expect(named.map((candidate) => candidate?.variation.rules)).toEqual(named.map(() => rules));
});

it('names the rules nearest to a target that none reach', () => {
  // A risk of 200 makes 200 a day, 2,400 in all, and still misses by 100. More risk than usual
  // therefore gains no goal: the best stays at 100, and the nearest is only named as a trade-off.
  expect(findRules({ ...search, goals: [{ ...profit, value: 2500 }] })).toMatchObject({
    best: { variation: { risk: 100 } },
    tradeOffs: [{ status: 'missed', achieved: 2400, candidate: { variation: { risk: 200 } } }],
  });
});

// At most 200 a day: 4,000 take 20 days, more than the twelve with a risk, over which profit is measured.
it.each([
  { days: 20, most: null, chance: 100, profit: 2400 },
  { days: 19, most: null, chance: 0, profit: 1200 },
  { days: 20, most: 19, chance: 0, profit: 1900 },
])('gives an evaluation its $days days, and a goal the say of at most $most', ({ days, most, chance, profit }) => {
  // The evaluation gets the smaller of its own days and the goal's. 20 × 200 reaches 4,000, but 19
  // × 200 = 3,800 doesn't, whether the firm or the trader sets the 19.
  const evaluation = { rules: testRules({ profitTarget: 4000 }), days };
  const goals: EdgeGoal[] = [passing, { kind: 'maxTradingDays', value: most, strict: false }];
  const metrics = { passProbability: chance, profitTarget: profit };
  // Profit runs over the goal's days, or over the twelve traded ones without it. Where passing is
  // out of reach the usual risk makes 100 a day, hence 1,200 and 1,900; where it is possible, 200
  // a day makes 2,400.
  expect(findRules({ ...search, goals, evaluation })?.best.metrics).toMatchObject(metrics);
});

it('answers the same in a worker, and nothing when no trade has a risk', () => {
  const goals = [profit, drawdown, low];
  // A worker receives a structured clone, so the search must hold nothing that can't be cloned.
  // Equal answers also need the fixed seed: a fresh one for each search would draw other days.
  expect(findRules(structuredClone({ ...search, goals }))).toEqual(findRules({ ...search, goals }));
  expect(findRules({ ...search, goals, traded: tradedDays([testTrade()]) })).toBeNull();
});
