/*
 * Times the simulations of the edge page over one made set of trades. Trades, days, programme and
 * search settings are prepared once and shared by the measurements. Most simulations are paired
 * with a bare loop that draws as many days, so the ratio tells what the simulation costs beyond
 * drawing and adding.
 */
import { NO_RULES, outcomesUnder, simParamsOf } from '../shared/edge/plan/tradingPlan';
import { project, RUNS } from '../shared/simulator/campaign/project';
import { riskSweep, SWEEP, SWEEP_RUNS, sweptDays } from '../shared/simulator/campaign/riskSweep';
import { tradedDays } from '../shared/simulator/days/tradedDays';
import { dayLog } from '../shared/simulator/drawdown/dayLog';
import { drawdownSummary } from '../shared/simulator/drawdown/drawdownSummary';
import type { EdgeGoal } from '../shared/simulator/goals/edgeGoals';
import { findRules, GOAL_RUNS } from '../shared/simulator/goals/findRules';
import { variationsAround } from '../shared/simulator/goals/variationsAround';
import { DEFAULTS, programmeOf } from '../shared/simulator/settings/simPropSettings';
import { seededRandom } from '../shared/values/seededRandom';
import { asStored, makeTrades } from './makeTrades';
import { type Timing, timeOnce } from './timing';

const USUAL_RISK = 200;
const GOALS: EdgeGoal[] = [
  { kind: 'profitTarget', value: 3000, strict: false },
  { kind: 'maxDrawdown', value: 2000, strict: true },
];

/** Times each simulation of the edge page, against a loop that only adds up as many days drawn at random. */
export function timeSimulations(): Timing[] {
  const trades = asStored(makeTrades(50_000));
  const days = tradedDays(trades);
  const { closes } = dayLog(days);
  const programme = programmeOf(DEFAULTS);
  const swept = sweptDays(trades, simParamsOf(NO_RULES, 0), outcomesUnder(trades, null, 'net'));
  // The projection and the risks are counted with this many days per run, the drawdown analysis
  // and the search with as many days as were traded.
  const period = programme.limits.maxTotalDays;
  const count = closes.length;
  const thresholds = { daily: 500, max: 2000 };
  const search = {
    goals: GOALS,
    traded: days,
    usualRisk: USUAL_RISK,
    leastRisk: 0,
    flatPerTradingDay: 0,
    evaluation: null,
  };
  // Upper factor of the comparison: risks × runs × days. If the simulation's own numbers change,
  // these imported constants carry the change into the bare loop.
  const sweepDays = SWEEP.length * SWEEP_RUNS * period;
  const searchDays = variationsAround(USUAL_RISK).length * GOAL_RUNS * count;
  return [
    timeOnce('trading days of all trades', () => tradedDays(trades)),
    ...against(closes, RUNS * period, 'prop-firm projection', () => project({ days, programme })),
    ...against(closes, sweepDays, 'prop-firm risks', () => riskSweep({ ...swept, unit: 'micro', programme })),
    ...against(closes, RUNS * count, 'drawdown analysis', () =>
      drawdownSummary(days, thresholds, { runs: RUNS, seed: 1, horizon: count }),
    ),
    ...against(closes, searchDays, 'search for the goals', () => findRules(search)),
  ];
}

function against(closes: Float64Array, draws: number, name: string, work: () => unknown): Timing[] {
  // The loop runs anew just before each simulation, with that simulation's number of draws. With
  // 200 ms for the loop and 500 ms for the work the ratio is 2.5.
  const bare = timeOnce(`bare loop over ${draws.toLocaleString('en-US')} days`, () => sumOfDraws(closes, draws));
  const timing = timeOnce(name, work);
  return [bare, { ...timing, ratio: timing.ms / bare.ms }];
}

/**
 * Handing back the sum keeps the additions from being work without a result. The fixed seed draws
 * the same days each time, and an empty list adds 0 for each draw.
 */
function sumOfDraws(closes: Float64Array, draws: number): number {
  const random = seededRandom(1);
  let sum = 0;
  for (let draw = 0; draw < draws; draw += 1) sum += closes[Math.floor(random() * closes.length)] ?? 0;
  return sum;
}
