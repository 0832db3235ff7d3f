import { describe, expect, it } from 'vitest';
import { propStatus } from './propStatus';
import { fundedRules, type TestResult, testDays, testRules } from './testAccount';

const [DAY_1, DAY_2, DAY_3] = ['2026-03-02', '2026-03-03', '2026-03-04'];

describe('the drawdown threshold', () => {
  const paidOut = { phase: 'funded', lockAt: 100, payouts: [{ date: DAY_1, amount: 600 }] };
  type Case = { name: string; rules?: object; days: TestResult[][]; threshold: number; room: number; breach?: string };
  it.each<Case>([
    // End of day: 50,000 − 2,000, then the highest close − 2,000.
    { name: 'eod, one cent above', days: [[-1999.99]], threshold: 48_000, room: 0.01 },
    { name: 'eod, touched', days: [[-2000]], threshold: 48_000, room: 0 },
    { name: 'eod, one cent below', days: [[-2000.01]], threshold: 48_000, room: 0, breach: DAY_1 },
    { name: 'eod, touched by an open loss', days: [[{ net: 50, low: -2000 }]], threshold: 48_050, room: 2000 },
    {
      name: 'eod, an open loss one cent below, closed in profit',
      days: [[{ net: 50, low: -2000.01 }]],
      threshold: 48_050,
      room: 0, // A failed account has none, whatever its balance.
      breach: DAY_1,
    },
    { name: 'eod, after a gain', days: [[1000], [-2000]], threshold: 49_000, room: 0 },
    { name: 'eod, below after a gain', days: [[1000], [-2000.01]], threshold: 49_000, room: 0, breach: DAY_2 },
    { name: 'eod, a high within the day is not followed', days: [[1000, -2500]], threshold: 48_000, room: 500 },
    {
      // 50,000.01 − 1,234.56 − 765.44 = 48,000.01, which is the threshold.
      name: 'eod, touched by an unround sum',
      days: [
        [0.01],
        [
          { net: -1234.56, low: -1234.56 },
          { net: -765.44, low: -765.44 },
        ],
      ],
      threshold: 48_000.01,
      room: 0,
    },
    // Intraday: the highest worth of any moment − 2,000.
    {
      name: 'intraday, follows open profit',
      rules: { drawdownMode: 'intraday' },
      days: [[{ net: 1000, high: 1500 }]],
      threshold: 49_500,
      room: 1500,
    },
    {
      name: 'intraday, a high given back to the threshold',
      rules: { drawdownMode: 'intraday' },
      days: [[{ net: -500, high: 1500 }]],
      threshold: 49_500,
      room: 0,
    },
    {
      name: 'intraday, a high given back and one cent more',
      rules: { drawdownMode: 'intraday' },
      days: [[{ net: -500.01, high: 1500 }]],
      threshold: 49_500,
      room: 0,
      breach: DAY_1,
    },
    {
      name: "intraday, a trade's worst point is held against the threshold before it",
      rules: { drawdownMode: 'intraday' },
      days: [[{ net: 1500, low: -2000, high: 1500 }]],
      threshold: 49_500,
      room: 2000,
    },
    {
      // The high of 52,100 stops the threshold at the buffer, 50,100.
      name: 'intraday, a high that reached the buffer, closed one cent short of it',
      rules: { phase: 'funded', lockAt: 100, drawdownMode: 'intraday' },
      days: [[{ net: 99.99, high: 2100 }]],
      threshold: 50_100,
      room: 0,
      breach: DAY_1,
    },
    // 52,700 less the payout of 600 leaves 2,000 above the buffer.
    { name: 'after a payout, touched', rules: paidOut, days: [[2700], [-2000]], threshold: 50_100, room: 0 },
    {
      name: 'after a payout, one cent below',
      rules: paidOut,
      days: [[2700], [-2000.01]],
      threshold: 50_100,
      room: 0,
      breach: DAY_2,
    },
    // Static: 48,000 for ever.
    { name: 'static, touched', rules: { drawdownMode: 'static' }, days: [[5000], [-7000]], threshold: 48_000, room: 0 },
    {
      name: 'static, one cent below',
      rules: { drawdownMode: 'static' },
      days: [[5000], [-7000.01]],
      threshold: 48_000,
      room: 0,
      breach: DAY_2,
    },
  ])('$name', ({ rules, days, threshold, room, breach = null }) => {
    expect(propStatus(testRules(rules), testDays(...days))).toMatchObject({ threshold, room, breachDay: breach });
  });

  // Funded with a buffer of 100: it stops at 50,100, which a peak of 52,100 reaches.
  it.each([
    { gain: 2099.99, threshold: 50_099.99, locked: false },
    { gain: 2100, threshold: 50_100, locked: true },
    { gain: 5000, threshold: 50_100, locked: true },
  ])('stops at the buffer: a gain of $gain', ({ gain, threshold, locked }) => {
    for (const drawdownMode of ['eod', 'intraday'] as const) {
      expect(propStatus(fundedRules({ drawdownMode }), testDays([gain]))).toMatchObject({ threshold, locked });
    }
  });

  it('notes the day that came nearest, the earlier of equal ones, and what was in force each day', () => {
    const status = propStatus(testRules(), testDays([-500], [1000], [{ net: 0, low: -1000 }], [200]));
    // On day 3 the worst point is 50,500 − 1,000 against a threshold of 48,500.
    expect(status.closest).toEqual({ room: 1000, day: DAY_3 });
    expect(status.days.map(({ threshold, low }) => [threshold, low])).toEqual([
      [48_000, 49_500],
      [48_000, 49_500],
      [48_500, 49_500],
      [48_500, 50_500],
    ]);
    expect(propStatus(testRules(), testDays([-500], [500], [-500])).closest?.day).toBe(DAY_1);
  });
});

describe('the daily loss limit', () => {
  const limited = { dailyLossLimit: 1000, dailyLossBreaches: true };
  type Case = { name: string; rules?: object; days: TestResult[][]; lost: { day: string; loss: number }[] };
  it.each<Case>([
    { name: 'one cent left', days: [[-999.99]], lost: [] },
    { name: 'reached', days: [[-1000]], lost: [{ day: DAY_1, loss: 1000 }] },
    { name: 'reached by an open loss', days: [[200], [{ net: 50, low: -1000 }]], lost: [{ day: DAY_2, loss: 1000 }] },
    { name: 'counted from the open, not from the high', days: [[800, -1799.99]], lost: [] },
    {
      // 250.30 + 749.70 from an open of 50,010.10.
      name: 'reached by an unround sum',
      days: [[10.1], [-250.3, { net: 50, low: -749.7 }]],
      lost: [{ day: DAY_2, loss: 1000 }],
    },
    {
      name: 'a payout is no loss',
      rules: { phase: 'funded', lockAt: 100, payouts: [{ date: DAY_1, amount: 2000 }] },
      days: [[4000], [-999.99]],
      lost: [],
    },
    { name: 'a limit of 0 on a winning day', rules: { dailyLossLimit: 0 }, days: [[100]], lost: [] },
    { name: 'a limit of 0', rules: { dailyLossLimit: 0 }, days: [[-0.01]], lost: [{ day: DAY_1, loss: 0.01 }] },
  ])('$name', ({ rules, days, lost }) => {
    const trades = testDays(...days);
    const breaching = propStatus(testRules({ ...limited, ...rules }), trades);
    expect(breaching).toMatchObject({ dailyLimitDays: lost, breachDay: lost[0]?.day ?? null });
    const stopping = propStatus(testRules({ ...limited, ...rules, dailyLossBreaches: false }), trades);
    expect(stopping).toMatchObject({ dailyLimitDays: lost, breachDay: null });
  });

  it('fails the account on the earlier day of the two limits', () => {
    const status = propStatus(testRules(limited), testDays([-1000], [-900], [-200]));
    expect(status.breachDay).toBe(DAY_1);
    expect(status.checks.map(({ ok, detail }) => [ok, detail])).toEqual([
      [false, `Went below on ${DAY_3}`],
      [false, `Lost $1,000 or more on ${DAY_1}`],
    ]);
  });

  it.each([
    { name: 'the limit', days: [[-300]], today: DAY_1, daily: { lost: 300, limit: 1000, room: 700 } },
    // 50,000 − 1,500 leaves 500 to the threshold.
    { name: 'the threshold', days: [[-900], [-600]], today: DAY_2, daily: { lost: 600, limit: 1000, room: 400 } },
    { name: 'the nearer threshold', days: [[-900], [-900]], today: DAY_3, daily: { lost: 0, limit: 1000, room: 200 } },
    { name: 'a loss made good', days: [[-300, 800]], today: DAY_1, daily: { lost: 300, limit: 1000, room: 1500 } },
    { name: 'a gain', days: [[800]], today: DAY_1, daily: { lost: 0, limit: 1000, room: 1800 } },
    // 50,000 − 1,400 + 400 leaves 1,000 to the threshold.
    { name: 'a gain near it', days: [[-1400], [400]], today: DAY_2, daily: { lost: 0, limit: 1000, room: 1000 } },
    { name: 'the limit reached', days: [[-1000, 600]], today: DAY_1, daily: { lost: 1000, limit: 1000, room: 0 } },
    { name: 'nothing', days: [[-1200]], today: DAY_1, daily: { lost: 1200, limit: 1000, room: 0 } },
  ])('leaves today what $name leaves', ({ days, today, daily }) => {
    const rules = testRules({ dailyLossLimit: 1000 });
    expect(propStatus(rules, testDays(...days), undefined, today).daily).toEqual(daily);
  });
});

describe('passing an evaluation', () => {
  const target = { profitTarget: 3000 };
  it.each<{ name: string; rules?: object; days: TestResult[][]; passed: string | null }>([
    { name: 'one cent short', days: [[2999.99]], passed: null },
    { name: 'on target', days: [[1500], [1500]], passed: DAY_2 },
    { name: 'too few days', rules: { minTradingDays: 3 }, days: [[3000], [10]], passed: null },
    { name: 'enough days', rules: { minTradingDays: 3 }, days: [[3000], [10], [-10]], passed: DAY_3 },
    { name: 'back under the target', rules: { minTradingDays: 3 }, days: [[3000], [10], [-11]], passed: null },
    { name: 'best day exactly half', rules: { consistencyPct: 50 }, days: [[1500], [1500]], passed: null },
    { name: 'best day under half', rules: { consistencyPct: 50 }, days: [[1500], [1500], [0.02]], passed: DAY_3 },
    // 639.81 of 1,421.80 is 45%.
    {
      name: 'best day exactly 45%',
      rules: { profitTarget: 1000, consistencyPct: 45 },
      days: [[639.81], [400], [381.99]],
      passed: null,
    },
    { name: 'breached first', days: [[-2000.01], [6000]], passed: null },
    { name: 'breached on the day itself', days: [[{ net: 3000, low: -2000.01 }]], passed: null },
    { name: 'breached later', days: [[3000], [-2000.01]], passed: DAY_1 },
  ])('$name', ({ rules, days, passed }) => {
    expect(propStatus(testRules({ ...target, ...rules }), testDays(...days)).passedDay).toBe(passed);
  });
});

describe('contracts', () => {
  const reduced = { maxContracts: 6, reducedContracts: 2 };
  it.each([
    { name: 'at the limit', rules: { maxContracts: 2 }, trade: { quantity: 2 }, limit: null },
    { name: 'over it', rules: { maxContracts: 2 }, trade: { quantity: 3 }, limit: 2 },
    { name: 'micros at it', rules: { maxContracts: 2 }, trade: { symbol: 'MES', quantity: 20 }, limit: null },
    { name: 'micros over it', rules: { maxContracts: 2 }, trade: { symbol: 'MES', quantity: 21 }, limit: 2 },
    // The safety net is 50,000 + 100 + 2,000.
    { name: 'below the safety net', rules: reduced, before: 2099.99, trade: { quantity: 3 }, limit: 2 },
    { name: 'at the safety net', rules: reduced, before: 2100, trade: { quantity: 6 }, limit: null },
    {
      name: 'a step just reached by an unround balance',
      rules: { maxContracts: 9, contractScaling: [{ profit: 0.1, contracts: 4 }] },
      before: 0.1,
      trade: { quantity: 5 },
      limit: 4,
    },
  ])('$name', ({ rules, before = 0, trade, limit }) => {
    const { contractBreaches } = propStatus(fundedRules(rules), testDays([before], [{ net: 0, ...trade }]));
    expect(contractBreaches.map((breach) => breach.limit)).toEqual(limit === null ? [] : [limit]);
  });

  it('keeps the full limit at the safety net after a payout', () => {
    const rules = { size: 25_000, drawdown: 1000, maxContracts: 4, reducedContracts: 1 };
    const payouts = [{ date: DAY_1, amount: 6668.52 }];
    // 25,000 + 7,768.52 − 6,668.52 = 26,100, the safety net.
    const status = propStatus(fundedRules({ ...rules, payouts }), testDays([7768.52], [{ net: 0, quantity: 4 }]));
    expect(status).toMatchObject({ balance: 26_100, contractBreaches: [] });
  });
});

describe('payouts', () => {
  it('leave after the trades of their day and lower the room, not the threshold', () => {
    const payouts = [
      { date: DAY_2, amount: 500 },
      { date: '2026-02-01', amount: 100 },
    ];
    const status = propStatus(fundedRules({ payouts }), testDays([1000], [200], [50]));
    expect(status.days.map(({ balance, pnl }) => [balance, pnl])).toEqual([
      [50_900, 1000],
      [51_100, 200],
      [50_650, 50],
    ]);
    expect(status).toMatchObject({ threshold: 49_100, room: 1550, profit: 650 });
    expect(status.cycle).toMatchObject({ tradingDays: 1, profit: 50, bestDay: DAY_3 });
  });

  it('after the last trade are no breach', () => {
    const status = propStatus(fundedRules({ payouts: [{ date: DAY_2, amount: 2500 }] }), testDays([100]));
    expect(status).toMatchObject({ balance: 47_600, room: 0, breachDay: null });
    expect(status.checks[0]).toMatchObject({ ok: true, detail: '$0 of room' });
  });

  const past = [
    { date: '2026-01-05', amount: 0 },
    { date: '2026-02-05', amount: 0 },
  ];
  it.each([
    // 53,000 − 52,100.
    { name: 'above the safety net', rules: {}, days: [[3000]], next: { available: 900, amount: 900, received: 900 } },
    { name: 'at the safety net', rules: {}, days: [[2100]], next: { available: 0, amount: 0, received: 0 } },
    {
      name: 'capped and split',
      rules: { payoutCaps: [600], profitSplitPct: 80 },
      days: [[3000]],
      next: { number: 1, cap: 600, available: 900, amount: 600, received: 480 },
    },
    {
      name: 'past the last cap',
      rules: { payoutCaps: [100, 200], payouts: past },
      days: [[3000]],
      next: { number: 3, cap: null, amount: 900 },
    },
    { name: 'without a safety net', rules: { lockAt: null }, days: [[300], [-100]], next: { available: 200 } },
    // 51,500 with the threshold at 51,000.
    { name: 'near the threshold', rules: { lockAt: null }, days: [[3000], [-1500]], next: { available: 500 } },
    { name: 'after a loss', rules: { lockAt: null }, days: [[-300]], next: { available: 0 } },
    {
      name: 'after a loss since the last payout, though profit was left',
      rules: { lockAt: null, payouts: [{ date: DAY_1, amount: 500 }] },
      days: [[3000], [-100]],
      next: { available: 0 },
    },
    {
      // 50,000 + 3,000 − 500 − 100, whatever buffer was stored before the account was static.
      name: 'from a static account, what is left of all profit',
      rules: { drawdownMode: 'static' as const, lockAt: 100, payouts: [{ date: DAY_1, amount: 500 }] },
      days: [[3000], [-100]],
      next: { available: 2400 },
    },
  ])('the next one: $name', ({ rules, days, next }) => {
    expect(propStatus(fundedRules(rules), testDays(...days)).nextPayout).toMatchObject(next);
  });

  it('is none once the account has failed, though it made a profit afterwards', () => {
    const status = propStatus(fundedRules(), testDays([-2000.01], [9000]));
    expect(status).toMatchObject({ breachDay: DAY_1, profit: 6999.99, room: 0, nextPayout: null });
  });
});

describe('the checks', () => {
  const firm = { minPayout: 500, minTradingDays: 2, consistencyPct: 45, maxContracts: 2 };

  it.each([
    // 52,600 − 500 = 52,100, the safety net.
    { name: 'all just met', days: [[1168], [1000], [432]], ok: [true, true, true, true, true, true] },
    {
      name: 'one cent short of the safety net',
      days: [[1168], [1000], [431.99]],
      ok: [true, true, false, true, true, true],
    },
    { name: 'too little profit on too few days', days: [[499.99]], ok: [true, false, false, false, false, true] },
    {
      name: 'the best day exactly at its share',
      days: [[639.81], [400], [381.99]],
      ok: [true, true, false, true, false, true],
    },
  ])('of a funded account: $name', ({ days, ok }) => {
    const status = propStatus(fundedRules(firm), testDays(...days));
    expect(status.checks.map((check) => check.ok)).toEqual(ok);
    expect(status.ready).toBe(!ok.includes(false));
  });

  it.each([
    { name: 'enough room', lost: -1500, check: { ok: true, detail: '$500 of room above the threshold; $500 needed' } },
    { name: 'too little', lost: -1600, check: { ok: false, detail: '$400 of room above the threshold; $500 needed' } },
  ])('let a payout without a safety net go only where the account stays open: $name', ({ lost, check }) => {
    const { checks, ready } = propStatus(fundedRules({ lockAt: null, minPayout: 500 }), testDays([3000], [lost]));
    expect(checks[1]).toMatchObject(check);
    expect(ready).toBe(check.ok);
  });

  it('let a static account pay out profit that an earlier payout left', () => {
    const payouts = [{ date: DAY_1, amount: 500 }];
    const rules = fundedRules({ drawdownMode: 'static', minPayout: 500, payouts });
    const { checks, ready } = propStatus(rules, testDays([5500], [-100]));
    expect(checks.map(({ detail }) => detail)).toEqual(['$6,900 of room', '$4,900 profit in the account; $500 needed']);
    expect(ready).toBe(true);
  });

  it('forget a trade over the contract limit with the next payout', () => {
    const trades = testDays([{ net: 600, quantity: 3 }], [600]);
    const readyAfter = (...dates: string[]) => {
      const payouts = dates.map((date) => ({ date, amount: 100 }));
      return propStatus(fundedRules({ maxContracts: 2, payouts }), trades).ready;
    };
    expect([readyAfter(), readyAfter('2026-03-01'), readyAfter(DAY_1)]).toEqual([false, false, true]);
  });

  it('say what they found', () => {
    const trades = testDays([1000.4], [{ net: 600, quantity: 3 }]);
    const rules = fundedRules({ ...firm, dailyLossLimit: 1000, dailyLossBreaches: true });
    expect(propStatus(rules, trades, (day) => day.slice(5)).checks).toEqual([
      { label: 'Above the drawdown threshold', ok: true, detail: '$2,000 of room' },
      { label: 'Within the daily loss limit', ok: true, detail: 'Never lost $1,000 in a day' },
      { label: 'Enough profit to withdraw', ok: true, detail: '$1,600 since the last payout; $500 needed' },
      { label: 'Balance stays above the safety net', ok: false, detail: 'Safety net $52,100' },
      { label: 'Trading days since the last payout', ok: true, detail: '2 of 2' },
      { label: 'Best day under 45% of the profit', ok: false, detail: '63% ($1,000 on 03-02)' },
      { label: 'Within the contract limit', ok: false, detail: '1 trade over' },
    ]);
    expect(
      propStatus(testRules({ profitTarget: 3000, minTradingDays: 1, maxContracts: 2, minPayout: 9 }), []).checks,
    ).toEqual([
      { label: 'Above the drawdown threshold', ok: true, detail: '$2,000 of room' },
      { label: 'Profit target reached', ok: false, detail: '$0 of $3,000' },
      { label: 'Trading days', ok: false, detail: '0 of 1' },
      { label: 'Within the contract limit', ok: true, detail: 'Up to 2 full size (20 micros) per trade now' },
    ]);
  });
});

it('counts trades since the start date, in the order of entry and id', () => {
  const [before, first, second] = testDays([-5000], [-1500, 1500]);
  if (!before || !first || !second) throw new Error('three trades are needed');
  const sameTime = { ...second, entryTime: first.entryTime, commission: 4.5 };
  const status = propStatus(testRules({ startDate: DAY_2 }), [sameTime, first, before]);
  expect(status).toMatchObject({ firstDay: DAY_2, breachDay: null, balance: 49_995.5 });
  expect(status.days[0]?.low).toBe(48_500);
  expect(status.trading).toEqual({
    trades: 2,
    wins: 1,
    grossPnl: 0,
    commissions: 4.5,
    netPnl: -4.5,
    wonPnl: 1495.5,
    lostPnl: -1500,
  });
});
