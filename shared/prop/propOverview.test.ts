import { expect, it } from 'vitest';
import type { PropAccountReport } from './propAccountReports';
import { propEvents } from './propEvents';
import { partnerOf, propJourney } from './propJourney';
import { outcomeOf, propOverview } from './propOverview';
import type { PropRules } from './propRules';
import { propMoneyFlow, propMonthly, propTradeSeries } from './propSeries';
import { propStatus } from './propStatus';
import { fundedRules, type TestResult, testDays, testRules } from './testAccount';

function report(name: string, rules: PropRules, ...days: TestResult[][]): PropAccountReport {
  const trades = testDays(...days);
  return { name, displayName: name, rules, trades, kept: null, status: propStatus(rules, trades) };
}

const passed = report(
  'Eval',
  testRules({ profitTarget: 3000, evaluationFee: 49.5, fundedAccount: 'Live' }),
  [1000],
  [2000],
  [-2500],
);
const blown = report('Lost', testRules({ evaluationFee: 100, startDate: '2026-03-01' }), [-400], [-1700]);
const linked = report('Linked', testRules({ fundedAccount: 'Live' }), [5]);
const idle = report('Idle', testRules({ evaluationFee: 30, startDate: '2026-03-04' }));
const live = report(
  'Live',
  fundedRules({
    activationFee: 130,
    payouts: [
      { date: '2026-03-12', amount: 700 },
      { date: '2026-03-04', amount: 500.25 },
    ],
  }),
  [{ net: 900, exitTime: '2026-03-05T09:00:00' }],
  [-100],
);
const all = [passed, blown, linked, idle, live];

it('tells an evaluation and its funded account as one story', () => {
  expect([partnerOf(live, all), partnerOf(passed, all)]).toEqual([passed, live]);
  expect(propJourney(passed, live)).toMatchObject({
    cost: 179.5,
    payouts: 1200.25,
    payoutCount: 2,
    netProfit: 1020.75,
    tradingPnl: 1300, // 500 + 800
    daysToPass: 1,
    daysToFirstPayout: 2,
    totalDays: 2,
  });
  expect(propJourney(null, live)).toMatchObject({ cost: 130, daysToPass: null, daysToFirstPayout: 2, totalDays: null });
});

it('lists what happened, day by day', () => {
  const told = propEvents(all).map(({ day, account, kind, amount }) => `${day.slice(8)} ${account} ${kind} ${amount}`);
  expect(told).toEqual([
    '02 Eval fee 49.5',
    '02 Lost fee 100',
    '02 Linked passed 1', // on the first day of its funded account
    '02 Live fee 130',
    '03 Eval passed 1',
    '03 Lost blown 1',
    '04 Eval blown 1',
    '04 Idle fee 30',
    '04 Live payout 500.25',
    '12 Live payout 700',
  ]);
  expect(propMoneyFlow(all)).toEqual([
    { day: '2026-03-02', costs: 279.5, payouts: 0 },
    { day: '2026-03-04', costs: 309.5, payouts: 500.25 },
    { day: '2026-03-12', costs: 309.5, payouts: 1200.25 },
  ]);
});

it('sums the accounts', () => {
  expect(all.map(outcomeOf)).toEqual(['passed', 'blown', 'passed', 'active', 'active']);
  const overview = propOverview(all);
  expect(overview).toMatchObject({
    accounts: 5,
    evaluations: { total: 4, passed: 2, blown: 1, active: 1, passRate: 2 / 3 },
    funded: { total: 1, active: 1, blown: 0 },
    costs: { evaluationFees: 179.5, activationFees: 130, total: 309.5 },
    payouts: { total: 1200.25, count: 2, largest: 700 },
    netProfit: 890.75,
    averageDaysToPass: 1,
    averageDaysToFirstPayout: 2,
  });
  // Days: 1,000 − 400 + 5 + 900; 2,000 − 1,700 − 100; −2,500.
  expect(overview.trading).toMatchObject({
    trades: 8,
    winRate: 0.5,
    netPnl: -795,
    profitFactor: 3905 / 4700,
    tradingDays: 3,
    bestDay: { day: '2026-03-02', pnl: 1505 },
    worstDay: { day: '2026-03-04', pnl: -2500 },
    maxDrawdown: 2500,
  });
});

it('has no figures without accounts', () => {
  expect(propOverview([])).toMatchObject({
    accounts: 0,
    evaluations: { passRate: null },
    trading: { winRate: null, profitFactor: null, bestDay: null, worstDay: null, averageDay: null, maxDrawdown: 0 },
    payouts: { largest: 0 },
    returnOnCost: null,
    averageDaysToPass: null,
  });
});

it('runs the trades of all accounts on in the order of their exits', () => {
  const points = propTradeSeries([live, linked]);
  expect(points.map(({ day, total }) => [day.slice(8), total])).toEqual([
    ['02', 5],
    ['03', -95],
    ['02', 805],
  ]);
});

it('sums days by month', () => {
  const days = [
    { day: '2026-03-30', pnl: 0.1 },
    { day: '2026-03-31', pnl: 0.2 },
    { day: '2026-04-01', pnl: 5 },
  ];
  expect(propMonthly(days)).toEqual([
    { month: '2026-03', pnl: 0.3 },
    { month: '2026-04', pnl: 5 },
  ]);
});
