/*
 * Runs the statistics over one shared journal of 20 trades and compares them with sums worked out
 * by hand. The same results come back by day, session, weekday and market, so a change to one
 * trade of the journal moves many expectations at once. The breakeven trades need the most care:
 * their -4.00 and 3.70 belong to the running total, which ends at 649.10, but not to the net
 * result of winners and losers, 649.40.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { DEFAULT_SESSIONS } from '../time/sessionTimes';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../time/tradingDay';
import { resultOf, tradesWithResult } from '../trades/resultUnit';
import { DEFAULT_RISK_SETTINGS, netPnl, setRiskSettings } from '../trades/risk';
import { setSymbolGrouping } from '../trades/symbolGrouping';
import type { StoredTrade } from '../trades/trade';
import { bestAndWorstDay } from './bestAndWorstDay';
import { consistencyStats } from './consistencyStats';
import { dailyResults } from './dailyResults';
import { dashboardStats } from './dashboardStats';
import { distributionOf } from './distributionOf';
import { drawdowns } from './drawdowns';
import { equityCurve } from './equityCurve';
import { exitPath } from './exitPath';
import { hourWeekdayGrid } from './hourWeekdayGrid';
import { performanceStats } from './performanceStats';
import { periodicResults } from './periodicResults';
import { riskStats } from './riskStats';
import { rollingWinRate } from './rollingWinRate';
import { streaks } from './streaks';
import { symbolTotals } from './symbolTotals';
import { TEST_JOURNAL as trades } from './testJournal';
import { timeRows } from './timeRows';
import { weekdayTotals } from './weekdayTotals';

// The trading day and the risk settings are set for the whole module rather than passed to the
// functions, so they must be in place before the first test.
beforeAll(() => {
  // With a start at 18:00 an evening trade belongs to the next trading day; the weekday and hour
  // test below relies on it.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, 'America/New_York');
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 5 });
});
afterAll(() => {
  setTradingDay(DEFAULT_TRADING_DAY, 'America/New_York');
  setRiskSettings(null);
});

const ids = (list: readonly StoredTrade[]) => list.map(({ id }) => id);

// Won: 296 + 54.80 + 37.40 + 92 + 396 + 346 + 446 + 37.40 + 96 = 1801.60
// Lost: 204 + 79 + 129 + 104 + 204 + 154 + 45.20 + 129 + 104 = 1152.20
// Breakeven, within $5 before commission: trade 4 (-4.00) and trade 19 (3.70)
it('sums up the performance', () => {
  // The win rate leaves out the breakeven trades, while the expectancy divides by all 20.
  expect(performanceStats(trades)).toEqual({
    trades: 20,
    winners: 9,
    losers: 9,
    breakeven: 2,
    netPnl: 649.4, // 1801.60 - 1152.20
    winRate: 0.5, // 9 / (9 + 9)
    profitFactor: expect.closeTo(1801.6 / 1152.2, 10),
    expectancy: 649.4 / 20,
    averageWinner: expect.closeTo(1801.6 / 9, 10),
    averageLoser: expect.closeTo(-1152.2 / 9, 10),
    maxDrawdown: 507.2, // 806.20 after trade 10, 299.00 after trade 14
    tradingDays: 6,
  });
});

it('sums up one account', () => {
  const evaluation = performanceStats(trades.filter(({ account }) => account === 'Eval'));
  // 54.80 + 37.40 + 346 + 37.40 + 96 - 45.20
  expect(evaluation).toMatchObject({ trades: 7, winners: 5, losers: 1, breakeven: 1, netPnl: 526.4 });
});

it('sums up in R what has an R', () => {
  const counted = tradesWithResult(trades, 'r', 'net');
  // Eight winners, eight losers and the two breakeven trades make 18; the other two trades have no
  // R and were filtered out beforehand.
  expect(performanceStats(counted, resultOf('r', 'net'))).toMatchObject({
    trades: 18,
    // (1.48 + 1.10 + 0.23 + 1.98 + 1.73 + 2.97 + 1.87 + 0.64) - (1.02 + 0.79 + 1.29 + 1.02 + 0.77 + 1.13 + 0.86 + 0.52)
    netPnl: 4.6, // 12.00 - 7.40
    maxDrawdown: 2.92, // 3.38 after trade 10, 0.46 after trade 14
  });
});

it('finds the extremes and the runs', () => {
  expect(riskStats(trades)).toEqual({
    largestWinner: 446,
    largestLoser: -204,
    averageMae: -81.75, // -1635 / 20
    averageMfe: 144.25, // 2885 / 20
    maxConsecutiveWins: 2,
    maxConsecutiveLosses: 4, // trades 11 to 14
  });
  const { winning, losing, current, losingDays } = streaks(trades);
  expect(ids(winning)).toEqual([15, 16]); // as long as 6-7 and 9-10, but later
  expect(ids(losing)).toEqual([11, 12, 13, 14]);
  // Trade 19 was breakeven and trade 18 won, so the run of losses holds trade 20 alone.
  expect(current).toMatchObject({ kind: 'loss', trades: [{ id: 20 }] });
  // The 4th was a losing day too, but the 5th was won, and of two runs of one day the later is
  // answered.
  expect(losingDays).toEqual({ days: ['2025-03-11'], result: -100.3 });
});

it('adds up each trading day', () => {
  // Breakeven trades count here, so the days add up to 649.10.
  expect(dailyResults(trades)).toEqual([
    { day: '2025-03-03', result: 142.8 }, // 296 - 204 + 54.80 - 4
    { day: '2025-03-04', result: -78.6 }, // -79 + 37.40 + 92 - 129
    { day: '2025-03-05', result: 638 }, // 396 + 346 - 104
    { day: '2025-03-07', result: 42.8 }, // -204 - 154 - 45.20 + 446
    { day: '2025-03-10', result: 4.4 }, // 37.40 - 129 + 96
    { day: '2025-03-11', result: -100.3 }, // 3.70 - 104
  ]);
  const best = { day: '2025-03-05', result: 638 };
  const worst = { day: '2025-03-11', result: -100.3 };
  // Both functions have to name the same best and worst day.
  expect(bestAndWorstDay(dailyResults(trades))).toEqual({ best, worst });
  expect(consistencyStats(trades)).toEqual({
    days: 6,
    winningDays: 4,
    losingDays: 2,
    bestDay: best,
    worstDay: worst,
    averageDay: 108.18, // 649.10 / 6 = 108.183…
    bestDayShare: expect.closeTo(638 / 649.1, 10),
  });
  // Thursday the 6th had no trades, the weekend doesn't count.
  expect(periodicResults(trades).map(({ day }) => day.slice(8))).toEqual(['03', '04', '05', '06', '07', '10', '11']);
});

it('follows the running result and its falls', () => {
  // One total per trade. Breakeven trades move it as well: trade 4 takes it from 146.80 to 142.80.
  expect(equityCurve(trades).map(({ cumulative }) => cumulative)).toEqual([
    296, 92, 146.8, 142.8, 63.8, 101.2, 193.2, 64.2, 460.2, 806.2, 702.2, 498.2, 344.2, 299, 745, 782.4, 653.4, 749.4,
    753.1, 649.1,
  ]);
  // The shares are taken of the balance at the high: the 10,000 at the start plus the 806.20 won
  // by then.
  const { maxTrades, currentTrades, ...falls } = drawdowns(trades, 10_000);
  expect(falls).toEqual({
    max: 507.2, // 806.20 - 299.00
    maxShare: expect.closeTo(507.2 / 10_806.2, 10),
    current: 157.1, // 806.20 - 649.10
    currentShare: expect.closeTo(157.1 / 10_806.2, 10),
  });
  expect(ids(maxTrades)).toEqual([11, 12, 13, 14]);
  // The highest total after trade 10 is 782.40, short of 806.20, so the current fall still reaches
  // back to trade 11.
  expect(ids(currentTrades)).toEqual([11, 12, 13, 14, 15, 16, 17, 18, 19, 20]);
});

it('spreads the gross result over partial exits', () => {
  // The path ends at the gross 100, although the trade added only 92 net to the running total.
  const [path] = trades.filter(({ id }) => id === 7).map(exitPath);
  expect(path?.map(({ pnl }) => pnl)).toEqual([0, 200, 100]); // 4 points won, 2 lost: 100 × 4/2, then 100 × -2/2
});

it('gathers the figures of the dashboard', () => {
  // R per day: 1.516, -1.85, 3.71, 0 (Thursday), 0.053333, 1.65, -0.15; of the losses squares of 3.445
  const mean = 4.929333 / 7;
  // The squares of the seven daily values added up. Less 7 times the squared mean, and divided by
  // 6, they give the sample variance for the Sharpe ratio; the Sortino ratio divides the squares
  // of the losses by all 7 days.
  const squares = 22.232700408889;
  // Weekdays in a year, about 260.9. A daily ratio is brought to a year by the square root of
  // this, a daily mean by the number itself.
  const year = (365.25 * 5) / 7;
  // `toEqual` compares the whole object, so a new figure has to be entered here too. The day win
  // rate divides by the 6 traded days, the ratios by 7 with Thursday. Breakeven trades count under
  // `all` only: of the 2885 of open profit, 2480 are the winners' and 347.50 the losers', which
  // leaves 57.50 for them.
  expect(dashboardStats(trades, 'net')).toEqual({
    trades: 20,
    dayWinRate: expect.closeTo(4 / 6, 10),
    commissions: 80.9, // 12 × 4 + 8 + 2 × 4 + 5.20 + 2.60 + 5.20 + 2.60 + 1.30
    averageDaily: 108.18,
    averageR: 0.27, // 4.929333 / 18
    withRisk: 18,
    maxDrawdownR: 2.92,
    maxDrawdownDays: 6, // from the high of the 5th to the last trade on the 11th
    maxConsecutiveWins: 2,
    maxConsecutiveLosses: 4,
    sharpe: expect.closeTo((mean / Math.sqrt((squares - 7 * mean ** 2) / 6)) * Math.sqrt(year), 10),
    sharpeIssue: null,
    sortino: expect.closeTo((mean / Math.sqrt(3.445 / 7)) * Math.sqrt(year), 10),
    sortinoIssue: null,
    ratioDays: 7,
    calmar: expect.closeTo(((649.1 / 7) * year) / 507.2, 10),
    recoveryFactor: expect.closeTo(649.1 / 507.2, 10),
    averageTradesPerDay: expect.closeTo(20 / 6, 10),
    openProfit: { all: 144.25, winners: 275.56, losers: 38.61 }, // 2885 / 20, 2480 / 9, 347.50 / 9
    openLoss: { all: -81.75, winners: -39.44, losers: -139.17 }, // 1635 / 20, 355 / 9, 1252.50 / 9
    averageWinnerTicks: expect.closeTo(185 / 9, 10), // 24 + 12 + 16 + 4 + 32 + 35 + 36 + 16 + 10
    averageLoserTicks: expect.closeTo(-94 / 9, 10), // 16 + 6 + 10 + 8 + 16 + 12 + 8 + 10 + 8
    exitEfficiency: expect.closeTo((6 / 7 + 0.75 + 0.8 + 0.25 + 0.8 + 0.875 + 0.9 + 0.8 + 2 / 3) / 9, 10),
    postExitTrades: 5,
    postExitDollars: 52.5, // (50 + 0 + 37.50 + 125 + 50) / 5
    postExitR: 0.19, // (0.25 + 0 + 0.19 + 0.33) / 4, trade 11 has no risk
    exitsNearPeak: 0.5, // 9 and 15 of 1, 9, 11 and 15; trade 2 was stopped out
    exitsChosen: 4,
  });
});

describe('groups by', () => {
  it('session', () => {
    const rows = timeRows(trades, DEFAULT_SESSIONS, netPnl, true);
    // Breakeven trades are counted in their session but their result is not, so these totals add
    // up to 649.40. New York PM lists four trades and sums three.
    expect(rows.map(({ range, total, trades }) => [range.label, trades.length, total])).toEqual([
      ['Asia', 2, -41.6], // -79 + 37.40
      ['London', 1, 396],
      ['New York AM', 12, 186], // 922.20 - 736.20
      ['New York PM', 4, 213], // 446 - 129 - 104
      ['Other times', 1, -104],
    ]);
    // Six won and five lost give 6 / 11; the breakeven share and the average, 186 / 12, are taken
    // of all twelve.
    expect(rows[2]).toMatchObject({ winRate: 6 / 11, breakevenRate: 1 / 12, average: 15.5 });
    expect(rows[4]?.other).toBe(true);
    // Without the last argument the trade outside the sessions gets no row.
    expect(timeRows(trades, DEFAULT_SESSIONS)).toHaveLength(4);
  });

  it('weekday, breakeven trades included', () => {
    // Unlike the sessions, weekdays include breakeven results and add up to 649.10. Thursday keeps
    // its row without a trade.
    expect(weekdayTotals(trades)).toEqual([
      { label: 'Mon', total: 147.2, trades: 7 }, // 142.80 + 4.40
      { label: 'Tue', total: -178.9, trades: 6 }, // -78.60 - 100.30
      { label: 'Wed', total: 638, trades: 3 },
      { label: 'Thu', total: 0, trades: 0 },
      { label: 'Fri', total: 42.8, trades: 4 },
    ]);
  });

  it('hour of the clock and weekday of the trading day', () => {
    const { weekdays, cells } = hourWeekdayGrid(trades, netPnl, 'sunday');
    // Even in a week that starts on Sunday no Sunday is shown, as no trade belongs to a Sunday's
    // trading day.
    expect(weekdays).toEqual([1, 2, 3, 4, 5]);
    expect(cells.get('1-10')).toMatchObject({ total: -182.2, average: -45.55 }); // -204 + 54.80 - 129 + 96
    // Trade 16 was entered on Sunday after 19:00, past the 18:00 start, so it stands under Monday
    // with its hour unchanged.
    expect(ids(cells.get('1-19')?.trades ?? [])).toEqual([16]);
    expect(cells.has('0-19')).toBe(false);
  });

  it('market, micros apart or folded in', () => {
    const [oil, full, micro] = symbolTotals(trades);
    expect(oil).toEqual({ symbol: 'CL', total: 442, average: 221, trades: 2 });
    expect(full).toEqual({ symbol: 'ES', total: 119, average: 9.15, trades: 13 });
    expect(micro).toEqual({ symbol: 'MES', total: 88.1, average: 17.62, trades: 5 }); // 54.80 + 37.40 - 45.20 + 37.40 + 3.70
    setSymbolGrouping({ groupMicros: true });
    const grouped = symbolTotals(trades);
    // Set back before the assertion, so that a mismatch there can't leave the markets grouped for
    // later tests.
    setSymbolGrouping({ groupMicros: false });
    expect(grouped.map(({ symbol, total }) => [symbol, total])).toEqual([
      ['CL', 442],
      ['ES', 207.1], // 119 + 88.10
    ]);
  });

  it('size of the result', () => {
    // (446 + 204) / 16 = 40.625, so steps of 50
    const buckets = distributionOf(trades, netPnl);
    // Steps of 50 that cover -204 to 446 run from -250 to 450, which makes 14.
    expect([buckets.length, buckets[0]?.from, buckets.at(-1)?.to]).toEqual([14, -250, 450]);
    // Both lost exactly 204.
    expect(ids(buckets[0]?.items ?? [])).toEqual([12, 2]);
    expect(ids(buckets.at(-1)?.items ?? [])).toEqual([15]);
  });
});

it('follows the win rate over the last traded days', () => {
  // Won and lost per day: 2-1, 2-2, 2-1, 1-3, 2-1, 0-1
  expect(rollingWinRate(trades, 2).map(({ winRate }) => winRate)).toEqual([2 / 3, 4 / 7, 4 / 7, 3 / 7, 3 / 7, 2 / 4]);
});
