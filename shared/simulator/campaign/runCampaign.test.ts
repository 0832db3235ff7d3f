/*
 * Checks campaigns from the single fee and run up to the summary, the risk sweep and the written
 * rows. `campaign` hands out day results in a fixed order, so its runs can be followed by hand.
 * Where days are drawn at random, the tests compare relations between figures or use a pool of one
 * day, which makes each draw the same. `swept` prepares trades for the sweep under the day limits
 * of a case.
 */
import { expect, it } from 'vitest';
import { outcomesUnder } from '../../edge/plan/tradingPlan';
import { fundedRules, testRules } from '../../prop/testAccount';
import { testTrade } from '../../stats/testTrade';
import type { StoredTrade } from '../../trades/trade';
import { simDays } from '../days/testDays';
import { DEFAULTS, type SimulatorSettings, simParamsOf } from '../settings/simulatorSettings';
import { accountDays } from './accountDays';
import { charges } from './charges';
import { propRows } from './propRows';
import { bestPoint, riskSweep, sweptDays } from './riskSweep';
import { type CampaignCosts, type CampaignLimits, runCampaign } from './runCampaign';
import { simulateCampaign } from './simulateCampaign';

/**
 * A run costs 100 for each attempt, plus 80 once the funded account has a day to trade.
 */
const costs: CampaignCosts = {
  evaluationFee: 100,
  evaluationMonthly: false,
  activationFee: 80,
  fundedMonthlyFee: 0,
};
/**
 * With one payout allowed, a run stops at its first; a case overrides only the limits it is about.
 */
const limits: CampaignLimits = { maxTotalDays: 10, maxEvaluationDays: null, maxAttempts: null, maxPayouts: 1 };
const evaluation = testRules({ profitTarget: 1000 });

/**
 * Each result becomes a day of one trade. The days start over after the last, so a list of one
 * repeats its day for as long as the run lasts.
 */
function campaign(results: number[], changes: Partial<CampaignLimits> = {}) {
  const days = simDays(...results.map((result) => [result]));
  let next = 0;
  return runCampaign(
    accountDays(evaluation, days),
    accountDays(fundedRules({ lockAt: null }), days),
    costs,
    { ...limits, ...changes },
    () => next++ % results.length,
  );
}

// Two evaluations at 100 and one activation at 80 cost 280. All of it is paid by day 4, before the
// 500 arrives, so the cash at risk equals the costs. The losses on days 1 and 4 aren't adjacent,
// which keeps the streak at 1.
it('buys evaluations until one passes, then trades the funded account', () => {
  // Fails on day 1, passes on day 3, is paid 500 on day 5.
  expect(campaign([-2500, 400, 600, -100, 600])).toEqual({
    attempts: 2,
    passDay: 3,
    funded: 'paidOut',
    payouts: [{ day: 5, gross: 500, received: 500 }],
    costs: 280,
    received: 500,
    net: 220,
    cashAtRisk: 280,
    days: 5,
    longestLosingStreak: 1,
  });
});

// A gain of 1 a day doesn't reach the target of 1000 in these runs, so only the limits end them.
// Zero evaluation days are raised to one, giving ten attempts in ten days; three attempts of two
// days give 6.
it.each([
  { name: 'days of an evaluation are 0', changes: { maxEvaluationDays: 0 }, expected: { attempts: 10, days: 10 } },
  { name: 'attempts run out', changes: { maxEvaluationDays: 2, maxAttempts: 3 }, expected: { attempts: 3, days: 6 } },
  { name: 'days run out', changes: { maxTotalDays: 4 }, expected: { attempts: 1, days: 4 } },
])('ends when the $name', ({ changes, expected }) => {
  expect(campaign([1], changes)).toMatchObject({ ...expected, passDay: null, funded: null });
});

// Two days of 500 pass on the last day allowed. The funded account is never played, so its
// activation fee of 80 stays out of the costs.
it('leaves a funded account without a day unfinished, and doesn’t charge for it', () => {
  expect(campaign([500], { maxTotalDays: 2 })).toMatchObject({ passDay: 2, funded: 'unfinished', costs: 100 });
});

// `at` counts from 0. A monthly fee covers 21 trading days, so the second falls due with the 22nd;
// a single fee ignores the length.
it.each([
  { days: 21, monthly: true, at: [0] },
  { days: 22, monthly: true, at: [0, 21] },
  { days: 50, monthly: false, at: [0] },
])('charges a fee over $days days, monthly: $monthly', ({ days, monthly, at }) => {
  expect(charges(50, days, monthly).map((charge) => charge.at)).toEqual(at);
});

it('sums up campaigns over days drawn at random, the same for the same seed', () => {
  const days = simDays([400, -100], [-700], [900], [-300, 200], [650]);
  const programme = {
    evaluation,
    funded: fundedRules({ minPayout: 500 }),
    costs,
    limits: { ...limits, maxTotalDays: 60 },
  };
  const summary = simulateCampaign(days, programme, { runs: 300, seed: 1 });
  // The copy shows that the result rests on the values of the days and on the seed, not on the
  // identity of the object.
  expect(summary).toEqual(simulateCampaign(structuredClone(days), programme, { runs: 300, seed: 1 }));
  if (!summary?.funded) throw new Error('some run must pass');
  const { funded, passDays, passRate, failRate } = summary;
  // These shares are of the passed runs, so they exist only if one passed.
  expect(funded.breached + funded.surviving + funded.paidOut).toBeCloseTo(1);
  expect(passRate + failRate).toBe(1);
  // Close rather than equal, because the rate was divided by 300 and is multiplied back.
  expect(passDays.reduce((sum, { count }) => sum + count, 0)).toBeCloseTo(300 * passRate);
  expect(simulateCampaign(simDays(), programme, { runs: 300, seed: 1 })).toBeNull();
});

/**
 * Lays a case's settings over the defaults, so that it names only what it changes.
 */
function swept(trades: readonly StoredTrade[], limits: Partial<SimulatorSettings> = {}) {
  return sweptDays(trades, simParamsOf({ ...DEFAULTS, ...limits }, 0, 0), outcomesUnder(trades, null, 'net'));
}

// Risks are shares of the drawdown in steps of 5: 2000 × 0.025 = 50. A drawdown of 0 falls back to
// one step at all nine shares. In full contracts a risk up to 200 can't buy a trade that risks
// 210; that leaves out two of three trades, more than half, and drops the point.
it.each([
  { drawdown: 2000, risk: 50, unit: 'micro' as const, risks: [50, 100, 150, 200, 250, 300, 400, 500, 600] },
  { drawdown: 0, risk: 50, unit: 'micro' as const, risks: Array(9).fill(5) },
  { drawdown: 2000, risk: 210, unit: 'full' as const, risks: [250, 300, 400, 500, 600] },
])(
  'tries risks by the drawdown of $drawdown that buy one contract ($unit) of most trades',
  ({ drawdown, risk, unit, risks }) => {
    const trades = [risk, 40, risk].map((riskOverride, id) => testTrade({ id, riskOverride }));
    const programme = { evaluation: testRules({ drawdown }), funded: fundedRules(), costs, limits };
    const points = riskSweep({ ...swept(trades), unit, programme });
    expect(points?.map(({ risk }) => risk)).toEqual(risks);
  },
);

// Each day makes 1R and then loses 3R. Whoever stops in time passes, and is paid the first multiple of the risk from 500
// on: 500, 500, 600, 600, 500, 600, 800, 500 and 600.
it.each([
  { name: 'no rule for the day', limit: {}, fee: 100, best: undefined },
  { name: 'one trade a day', limit: { maxTradesPerDay: 1 }, fee: 100, best: 50 },
  { name: 'a stop after making 1R', limit: { dailyProfitTarget: 1, dayUnit: 'r' as const }, fee: 100, best: 50 },
  {
    name: 'a stop after making 1R, where micros risk 49',
    risk: 70,
    limit: { dailyProfitTarget: 1, dayUnit: 'r' as const },
    fee: 100,
    best: 50,
  },
  { name: 'a stop after making 150', limit: { dailyProfitTarget: 150 }, fee: 100, best: 150 },
  { name: 'fees that only 800 pays for', limit: { maxTradesPerDay: 1 }, fee: 600, best: 400 },
  { name: 'no fees entered', limit: { maxTradesPerDay: 1 }, fee: 0, activationFee: 0, best: undefined },
  { name: 'fees that nothing pays for', limit: { maxTradesPerDay: 1 }, fee: 900, best: undefined },
])('names the best risk with $name', ({ limit, fee, activationFee = 80, best, risk = 50 }) => {
  // The later entry puts the loss second, so a day stopped after one trade keeps the gain. Both
  // trades make up the only day in the pool.
  const trades = [
    testTrade({ id: 1, riskOverride: risk, grossPnl: risk }),
    testTrade({ id: 2, riskOverride: risk, grossPnl: -3 * risk, entryTime: '2025-03-03T11:00:00' }),
  ];
  // Sixty days are enough even at the smallest risk: 20 days of 50 pass, and 10 more earn the 500
  // for a payout.
  const programme = {
    evaluation,
    funded: fundedRules({ lockAt: null, minPayout: 500 }),
    costs: { ...costs, evaluationFee: fee, activationFee },
    limits: { ...limits, maxTotalDays: 60 },
  };
  const points = riskSweep({ ...swept(trades, limit), unit: 'micro', programme });
  // With one trade a day each risk gets paid, and the tie goes to the lowest. A stop at 150 in
  // money lets smaller risks go on to the losing trade. Against fees of 680 only the 800 paid at a
  // risk of 400 leaves a gain. Without fees ROI is null, so no point qualifies.
  expect(bestPoint(points ?? [])?.risk).toBe(best);
});

it('writes what the record and the projection came to', () => {
  const programme = { evaluation, funded: fundedRules({ lockAt: null }), costs, limits };
  // The single day makes both runs alike, so median and percentiles coincide. Costs of 100 + 80
  // leave 820 of the 1,000, and 820 ÷ 180 is 455.6%.
  const projection = simulateCampaign(simDays([1000]), programme, { runs: 2, seed: 1 });
  if (!projection) throw new Error('there is a day to play');
  const rows = propRows(campaign([-2500, 400, 600, -100, 600]), projection);
  // Every run passes on day 1 and is paid 1,000 on day 2.
  expect(Object.fromEntries(rows.map(({ label, record, projection }) => [label, [record, projection]]))).toMatchObject({
    'Evaluations bought': ['2', '1 median (1–1)'],
    'Days to pass': ['3 days', '1 days'],
    'Funded account': ['Paid out all the payouts asked for', '0.0% blown · 100.0% survived'],
    'Net profit': ['$220.00', '$820.00 median ($820.00 to $820.00) · 100.0% profitable'],
    ROI: ['78.6%', '455.6% (average net ÷ average costs)'],
  });
});
