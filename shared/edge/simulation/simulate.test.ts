/*
 * Checks what a simulated run takes, leaves out and reports when past trades are replayed under
 * day rules, stake sizes and limits in R. Small lists of results become trades through local
 * helpers, go through the simulation or the table of daily limits, and are compared by trade id,
 * total or span. Where a trade has its risk of $100, the same figure reads as money or as R, so
 * both kinds of limit can share one expectation. Risk settings are state shared by all tests, so a
 * test that changes them needs the reset after it.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { tradedDays } from '../../simulator/days/tradedDays';
import { underDayRules } from '../../simulator/goals/underDayRules';
import { testTrade } from '../../stats/testTrade';
import { DEFAULT_RISK_SETTINGS, netPnl, rValue, setRiskSettings } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { outcomesUnder, planTrades } from '../plan/tradingPlan';
import { dayRuleRows } from './dayRuleRows';
import { onlyKept, type SimParams } from './runRules';
import { drawdownTitle, drawdownTrades } from './runTrades';
import { inEntryOrder, simulate } from './simulate';

const AS_TRADED: SimParams = {
  startBalance: 50_000,
  sizing: { mode: 'actual' },
  maxTradesPerDay: null,
  dailyLossLimit: null,
  dailyProfitTarget: null,
};

/** One list a day; each trade risks $100, so that 100 is 1R. */
function tradesOn(...days: number[][]): StoredTrade[] {
  // The first list falls on 3 March and the next on the 4th. The zero written before the day
  // number allows for seven lists at most.
  const trades = days.flatMap((results, day) =>
    results.map((grossPnl) => ({ grossPnl, entryTime: `2025-03-0${day + 3}T10:00:00`, riskOverride: 100 })),
  );
  // Ids count on from one day to the next in the order written. The reversed list leaves the
  // sorting to the run, and since the trades of a day share one entry time, byEntry has to break
  // the tie for the expected ids to come out.
  return trades.map((fields, place) => testTrade({ ...fields, id: place + 1 })).reverse();
}

function run(trades: readonly StoredTrade[], rules: Partial<SimParams> = {}) {
  const { resultOf, rOf } = outcomesUnder(trades, null, 'net');
  return simulate(trades, { ...AS_TRADED, ...rules }, resultOf, rOf);
}

describe('day rules', () => {
  // In the last case, 200 is 2R and ends the first day before trade 2. On the second day 190 + 10
  // gets there before trade 5, while the stop at $500 is never reached.
  it.each<{ name: string; rules: Partial<SimParams>; days: number[][]; left: [id: number, why: string][] }>([
    {
      name: 'a cap counts each day anew',
      rules: { maxTradesPerDay: 2 },
      days: [[10, 10, 10, 10], [10]],
      left: [
        [3, 'tradesPerDay'],
        [4, 'tradesPerDay'],
      ],
    },
    {
      name: 'the trade that crosses a loss limit is taken, the next one not',
      rules: { dailyLossLimitR: 2 },
      days: [[-150, -100, 300]],
      left: [[3, 'lossLimit']],
    },
    // -0.12 - 1.14 - 0.74 comes out a hair above -2.
    {
      name: 'a day exactly at its limit stops',
      rules: { dailyLossLimitR: 2 },
      days: [[-12, -114, -74, 300]],
      left: [[4, 'lossLimit']],
    },
    {
      name: 'so does one that is shown at its limit', // -1.996R
      rules: { dailyLossLimitR: 2 },
      days: [[-99.8, -99.8, 300]],
      left: [[3, 'lossLimit']],
    },
    {
      name: 'cents add up without rounding noise', // to -500.00
      rules: { dailyLossLimit: 500 },
      days: [[-195.23, -158.82, -145.95, 100]],
      left: [[4, 'lossLimit']],
    },
    {
      name: 'a profit stop in money and one in R hold together',
      rules: { dailyProfitTarget: 500, dailyProfitTargetR: 2 },
      days: [
        [200, 10],
        [190, 10, 10],
      ],
      left: [
        [2, 'profitTarget'],
        [5, 'profitTarget'],
      ],
    },
  ])('$name', ({ rules, days, left }) => {
    const result = run(tradesOn(...days), rules);
    expect(result.left.map(({ trade, why }) => [trade.id, why])).toEqual(left);
    // Each trade here has a risk, so whatever is left out must be put down to the rules.
    expect(result.skipped).toEqual({ byRules: left.length, noRisk: 0 });
  });
});

describe('results of trades that overlap', () => {
  type Overlapping = [account: string, entry: string, exit: string, grossPnl: number];
  const tradesAt = (trades: readonly Overlapping[]) =>
    trades.map(([account, entry, exit, grossPnl], place) => {
      const [entryTime, exitTime] = [`2025-03-${entry}`, `2025-03-${exit}`];
      return testTrade({ id: place + 1, account, entryTime, exitTime, grossPnl, riskOverride: 100 });
    });

  // The limit is $500 throughout. In the second case both accounts turn at 10:05 with only their
  // own -300 in view, so trades 3 and 4 are taken; the day has then been at -600, and trade 5 is
  // left although the two wins bring the sum back to -400. In the third, the -900 belongs to the
  // day of its entry but comes after that day's other trade, and it doesn't count against the 4th.
  it.each<{ name: string; trades: Overlapping[]; left: number[] }>([
    {
      name: 'copies are entered before any of them is lost',
      trades: [
        ['A', '03T10:00:00.1', '03T10:00:00.8', -300],
        ['B', '03T10:00:00.3', '03T10:00:00.9', -300],
        ['C', '03T10:00:00.9', '03T10:00:01.2', -300],
        ['A', '03T10:30:00', '03T10:40:00', 100],
      ],
      left: [4],
    },
    {
      name: 'copies that turn within a second look back on their own account alone',
      trades: [
        ['A', '03T10:00:00', '03T10:05:00', -300],
        ['B', '03T10:00:00', '03T10:05:00', -300],
        ['A', '03T10:05:00', '03T10:10:00', 100],
        ['B', '03T10:05:00', '03T10:10:00', 100],
        ['A', '03T10:20:00', '03T10:30:00', 100],
      ],
      left: [5],
    },
    {
      name: 'a loss of the next day ends neither day',
      trades: [
        ['A', '03T10:00:00', '04T09:30:00', -900],
        ['A', '03T11:00:00', '03T12:00:00', 100],
        ['A', '04T10:00:00', '04T11:00:00', 100],
      ],
      left: [],
    },
    {
      name: 'the first to end counts first, and no later win opens the day again',
      trades: [
        ['A', '03T10:00:00', '03T10:30:00', 400],
        ['A', '03T10:05:00', '03T10:20:00', -600],
        ['A', '03T10:40:00', '03T10:50:00', 100],
      ],
      left: [3],
    },
    {
      name: 'within a typed minute an account has left its trade, and the others know nothing of it',
      trades: [
        ['A', '03T10:00', '03T10:05', -600],
        ['B', '03T10:05', '03T10:10', 100],
        ['A', '03T10:05', '03T10:10', 100],
      ],
      left: [3],
    },
  ])('$name', ({ trades, left }) => {
    expect(run(tradesAt(trades), { dailyLossLimit: 500 }).left.map(({ trade }) => trade.id)).toEqual(left);
    // At $100 a trade, 5R is the same limit as $500 and must leave out the same trades.
    expect(run(tradesAt(trades), { dailyLossLimitR: 5 }).left.map(({ trade }) => trade.id)).toEqual(left);
    // The simulator applies day rules through a function of its own, which has to keep as many
    // trades as the run does.
    const days = underDayRules(tradedDays(tradesAt(trades)), { maxTrades: null, lossLimit: 500, profitStop: null });
    expect(days.net).toHaveLength(trades.length - left.length);
  });

  it('come in the same order when some of the trades are left out', () => {
    const trades = tradesAt([
      ['A', '03T10:00:00', '03T12:00:00', 1],
      ['A', '03T10:10:00', '03T10:20:00', 2],
      ['A', '03T10:15:00', '03T10:40:00', 3],
      ['A', '03T10:30:00', '03T10:35:00', 4],
      ['A', '03T11:00:00', '04T11:00:00', 5],
      ['A', '04T10:00:00', '04T10:30:00', 6],
    ]);
    // The input holds exits besides results and days. These trades end in another order than they
    // began: 2, 4, 3, 1, 6, 5.
    const inputOf = (list: typeof trades) => inEntryOrder(list, netPnl, (trade) => rValue(trade, 'net')).input;
    const kept = trades.filter(({ id }) => id !== 2);
    // The flags go by place in the order of entry, so the zero drops trade 2. Trade 3 then moves
    // up from place 2 to place 1, and anything that refers to places must move along to equal an
    // input built without trade 2.
    expect(onlyKept(inputOf(trades), Uint8Array.of(1, 0, 1, 1, 1, 1))).toEqual(inputOf(kept));
  });
});

describe('sizing', () => {
  // The trade of 9:00 gets no risk of its own and comes before the three others of the same day.
  const trades = [testTrade({ id: 9, entryTime: '2025-03-03T09:00:00', grossPnl: 40 }), ...tradesOn([100, -50, -200])];

  it('leaves out trades without a risk, unless each is taken as it was', () => {
    // 40 + 100 - 50 - 200: with actual sizing no risk is needed. A fixed stake of $200 drops the
    // 40 and makes 1R - 0.5R - 2R = -1.5R, or -300.
    expect(run(trades).net).toBe(-110);
    expect(run(trades, { sizing: { mode: 'fixed', risk: 200 } })).toMatchObject({ net: -300, skipped: { noRisk: 1 } });
  });

  it('counts a trade without a risk towards day limits, in R at the risk of the others, and not when left out', () => {
    // 40 + 100, and the day is over.
    expect(run(trades, { dailyProfitTarget: 140 }).net).toBe(140);
    // The 40 counts as 0.4R at the $100 of the others, and 0.4 + 1 reaches 1.4.
    expect(run(trades, { dailyProfitTargetR: 1.4 }).net).toBe(140);
    // Had the trade without a risk counted, it would have used up the cap of one trade and reached
    // the target of $40, and the run would have taken nothing.
    const fixed = { sizing: { mode: 'fixed', risk: 200 }, maxTradesPerDay: 1, dailyProfitTarget: 40 } as const;
    expect(run(trades, fixed).net).toBe(200); // 1R, after the 40 that was left out
    expect(run(trades, { sizing: fixed.sizing, dailyProfitTargetR: 1.4 }).net).toBe(-300); // the day never made more
  });

  // Stakes go by the net result over the risk, -24 / 100, whereas the function passed for R feeds
  // the limits alone. Without the stop after the second trade the net would be -144.
  it('makes of a stake what was left after commissions, whichever R the limits go by', () => {
    const scalps = [1, 2, 3].map((id) => testTrade({ id, grossPnl: 5, commission: 29, riskOverride: 100 }));
    const params = { ...AS_TRADED, sizing: { mode: 'fixed', risk: 200 }, dailyProfitTargetR: 0.1 } as const;
    // Twice -24 x 2: two gross results of 0.05R end the day.
    expect(simulate(scalps, params, netPnl, (trade) => rValue(trade, 'gross')).net).toBe(-96);
  });

  it('takes a share of the balance of the moment, and none of a balance that is gone', () => {
    const shares = run(tradesOn([100, -50, -200, -300]), {
      startBalance: 1000,
      sizing: { mode: 'percent', share: 0.5 },
    });
    // 1000 + 500 = 1500; - 0.5 × 750 = 1125; - 2 × 562.5 = 0; nothing left to risk.
    expect(shares.taken.map(({ balance }) => balance)).toEqual([1500, 1125, 0, 0]);
    // The fall is measured from the high of 1500, not from the start, and loses all of it. The
    // last trade made 0 and is neither won nor lost, which leaves one win in three; 500 won
    // against 375 + 1125 lost gives 0.33.
    expect(shares).toMatchObject({ returnShare: -1, maxDrawdownShare: 1, winRate: 1 / 3, profitFactor: 0.33 });
  });
});

describe('the largest drawdown', () => {
  // A `from` of -1 means that the high is the start balance, before the trade at place 0. In the
  // second case the balance moves by -104.2, +46.3 and -57.9 in all, so both falls are 104.2 and
  // only a larger one may replace the first.
  it.each([
    {
      name: 'begins at the start',
      days: [[-100, 50], [-80]],
      span: { from: -1, to: 2 },
      title: '$130.00 drawdown, 3 Mar 2025 → 4 Mar 2025',
    },
    {
      name: 'stays with the first of two equal falls',
      days: [[-104.2, 150.5, -104.2]],
      span: { from: -1, to: 0 },
      title: '$104.20 drawdown, 3 Mar 2025',
    },
    { name: 'is none without a loss', days: [[100, 0, 50]], span: null, title: 'no drawdown' },
  ])('$name', ({ days, span, title }) => {
    const result = run(tradesOn(...days));
    expect(result.drawdownSpan).toEqual(span);
    expect(drawdownTitle(result, 'Plan')).toBe(`Plan: ${title}`);
    // The trade at the high isn't part of the fall, so the count is `to` less `from`: 2 - -1 = 3
    // trades in the first case.
    expect(drawdownTrades(result)).toHaveLength(span ? span.to - span.from : 0);
  });
});

describe('daily limits in R', () => {
  afterEach(() => setRiskSettings(null));

  const rows = (kind: 'loss' | 'profit', ...days: number[][]) =>
    dayRuleRows(planTrades(tradesOn(...days), null, 'net').input, kind);

  it('try every limit that a day reached', () => {
    const { rows: losses, best } = rows('loss', [-100, -100, -120], [-100, 300]);
    expect(losses.map(({ limit }) => limit)).toEqual([null, 0.5, 1, 1.5, 2, 2.5, 3, 3.5]);
    // Row 0 is the one without a limit, so row 2 is 1R: each day stops after its first loss, -1 -
    // 1.
    expect(losses[2]).toEqual({ limit: 1, total: -2, trades: 2, stoppedDays: 2 });
    // At 2R the first day stops after two losses and the second goes on to +2. Of equal totals the
    // wider limit is preferred.
    expect(best).toEqual({ limit: 2, total: 0, trades: 4, stoppedDays: 1 }); // -2 + 2, as at 1.5
  });

  it.each([
    { name: 'rounding noise adds no limit', day: [-5, -135, -10], highest: 1.5 },
    { name: 'wide days are tried in whole R', day: [-1230], highest: 12 },
    { name: 'a day that never fell needs none', day: [100, 50], highest: null },
  ])('$name', ({ day, highest }) => {
    // The row without a limit is there even if no day fell; with no rows at all this would be
    // undefined, not null.
    expect(rows('loss', day).rows.at(-1)?.limit).toBe(highest);
  });

  it.each([null, 1000])('look at what trades without a risk made, too, with a default risk of %s', (defaultRisk) => {
    setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk });
    // Trade 2, the win of 150, loses its own risk. The seven zeros are one more day of trades that
    // have a risk but don't change a total.
    const trades = tradesOn([-100, 150], [-100, -50], Array(7).fill(0)).map((trade) =>
      trade.id === 2 ? { ...trade, riskOverride: null } : trade,
    );
    // At the $100 of the others the win is 1.5R: -1 + 1.5 - 1 - 0.5 = -1. Left out, or counted as
    // 0.15R at the default of 1000, it would make a limit of 1R look better, with -2.
    expect(dayRuleRows(planTrades(trades, null, 'net').input, 'loss').best).toMatchObject({ limit: null, total: -1 });
  });

  it('prefer no limit when it is as good', () => {
    // Stopping after the first trade makes 1R, and so does going on.
    expect(rows('profit', [100, 0]).best?.limit).toBeNull();
  });
});
