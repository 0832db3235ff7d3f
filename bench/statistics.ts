/*
 * Times the statistics functions over one made list of trades. The trading day is set first, then
 * the days of all trades are worked out, then each statistic runs several times and reports its
 * middle time. The Monte Carlo simulation comes last and is set against a bare loop with the same
 * number of draws. All of them read the same array, so a statistic that changed it would alter
 * what the later ones measure.
 */
import { byExitTime } from '../shared/stats/byExitTime';
import { consistencyStats } from '../shared/stats/consistencyStats';
import { dailyResults } from '../shared/stats/dailyResults';
import { dashboardStats } from '../shared/stats/dashboardStats';
import { distributionOf } from '../shared/stats/distributionOf';
import { drawdownDays } from '../shared/stats/drawdownDays';
import { drawdownSeries } from '../shared/stats/drawdownSeries';
import { drawdowns } from '../shared/stats/drawdowns';
import { equityCurve } from '../shared/stats/equityCurve';
import { exitPath } from '../shared/stats/exitPath';
import { hourWeekdayGrid } from '../shared/stats/hourWeekdayGrid';
import { monteCarlo } from '../shared/stats/monteCarlo';
import { performanceStats } from '../shared/stats/performanceStats';
import { periodicResults } from '../shared/stats/periodicResults';
import { riskStats } from '../shared/stats/riskStats';
import { rollingAverage } from '../shared/stats/rollingAverage';
import { rollingWinRate } from '../shared/stats/rollingWinRate';
import { streaks } from '../shared/stats/streaks';
import { symbolTotals } from '../shared/stats/symbolTotals';
import { timeRows } from '../shared/stats/timeRows';
import { weekdayTotals } from '../shared/stats/weekdayTotals';
import { DEFAULT_SESSIONS } from '../shared/time/sessionTimes';
import { DEFAULT_TRADING_DAY, entryDay, setTradingDay, tradingDayOf } from '../shared/time/tradingDay';
import { resultOf } from '../shared/trades/resultUnit';
import { netPnl } from '../shared/trades/risk';
import type { StoredTrade } from '../shared/trades/trade';
import { seededRandom } from '../shared/values/seededRandom';
import { measureGoals } from './goals';
import { asStored, makeTrades } from './makeTrades';
import { type Timing, timeOnce } from './timing';

const TRADES = 50_000;
const RUNS = 1000;
/**
 * Odd, so that one time lies exactly in the middle.
 */
const REPEATS = 9;

/**
 * The name is the label in the printed line; the work gets the whole list, and its result is
 * dropped.
 */
type Statistic = [name: string, work: (trades: readonly StoredTrade[]) => unknown];

/**
 * Whatever an entry does inside its function counts towards its time, such as the mapping to net
 * results before rollingAverage and drawdownSeries. The variants in R and the falling curve run
 * the same function with another result per trade.
 */
const STATISTICS: readonly Statistic[] = [
  ['performanceStats', (trades) => performanceStats(trades)],
  ['performanceStats in R', (trades) => performanceStats(trades, resultOf('r', 'net'))],
  ['riskStats', (trades) => riskStats(trades)],
  ['consistencyStats', (trades) => consistencyStats(trades)],
  ['dailyResults', (trades) => dailyResults(trades)],
  ['equityCurve', (trades) => equityCurve(trades)],
  ['exitPath of each trade', (trades) => trades.map(exitPath)],
  ['drawdowns', (trades) => drawdowns(trades, 50_000)],
  ['drawdowns of a falling curve', (trades) => drawdowns(trades, 50_000, () => -1)],
  ['drawdownDays', (trades) => drawdownDays(trades, netPnl)],
  ['streaks', (trades) => streaks(trades)],
  ['periodicResults', (trades) => periodicResults(trades)],
  ['dashboardStats', (trades) => dashboardStats(trades, 'net')],
  ['dashboardStats in R', (trades) => dashboardStats(trades, 'net', resultOf('r', 'net'))],
  ['hourWeekdayGrid', (trades) => hourWeekdayGrid(trades)],
  ['timeRows', (trades) => timeRows(trades, DEFAULT_SESSIONS, netPnl, true)],
  ['weekdayTotals', (trades) => weekdayTotals(trades)],
  ['symbolTotals', (trades) => symbolTotals(trades)],
  ['distributionOf', (trades) => distributionOf(trades, netPnl)],
  ['rollingWinRate', (trades) => rollingWinRate(trades)],
  ['30 goals after a change', measureGoals],
  ['rollingAverage of 50 trades', (trades) => rollingAverage(trades.map(netPnl), 50)],
  ['drawdownSeries', (trades) => drawdownSeries(trades.map(netPnl))],
];

/** Times each statistic over a made journal, the trading days worked out as the page does when it loads the list. */
export function timeStatistics(): Timing[] {
  // As the page receives them: objects made here would lie differently in memory and be slower to read.
  const trades: StoredTrade[] = JSON.parse(JSON.stringify(asStored(makeTrades(TRADES))));
  // Sets a day that starts at minute 1080, which is 18:00. The call hands nothing back, so the
  // setting is kept for the calls that follow; it has to stand before the first use of a trading
  // day.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60, startZone: 'market' }, 'Europe/Berlin');
  // Timed a single time and before the statistics, unlike these, which are repeated.
  const days = timeOnce('trading days of all trades, once per load', () => {
    for (const trade of trades) {
      entryDay(trade);
      tradingDayOf(trade.exitTime);
    }
  });
  // The entries are worked out from left to right, so the statistics have finished before the
  // Monte Carlo part begins.
  return [days, ...STATISTICS.map(([name, work]) => timeMedian(name, () => work(trades))), ...timeMonteCarlo(trades)];
}

function timeMonteCarlo(trades: readonly StoredTrade[]): Timing[] {
  // Sorting by exit and taking the net results happen before either clock starts, so loop and
  // simulation begin with the same plain numbers.
  const results = byExitTime(trades).map(netPnl);
  const bare = timeOnce(`bare loop over ${RUNS} × ${TRADES} draws`, () => sumOfDraws(results));
  // The fixed seed keeps the simulation's draws the same from run to run, so that times can be
  // compared.
  const options = { runs: RUNS, seed: 20260105, ruinLimit: 2000, ruinFrom: 'high' } as const;
  const simulated = timeOnce(`monteCarlo of ${RUNS} runs`, () => monteCarlo(results, options));
  // A loop of 400 ms and a simulation of 1,000 ms give a ratio of 2.5.
  return [bare, { ...simulated, ratio: simulated.ms / bare.ms }];
}

function sumOfDraws(results: readonly number[]): number {
  const random = seededRandom(1);
  let sum = 0;
  // 1,000 × 50,000 makes 50,000,000 draws. The fallback to 0 matters only for an empty list, where
  // index 0 holds nothing.
  for (let draw = 0; draw < RUNS * TRADES; draw += 1) sum += results[Math.floor(random() * results.length)] ?? 0;
  return sum;
}

function timeMedian(name: string, work: () => unknown): Timing {
  // Sorted with a comparison of numbers, since sort by itself compares as text and would put 10
  // before 9.
  const times = Array.from({ length: REPEATS }, () => timeOnce(name, work).ms).sort((a, b) => a - b);
  // With nine times this is index 4, the fifth smallest, so a few slow outliers don't move the
  // result.
  return { name, ms: times[Math.floor(REPEATS / 2)] ?? 0 };
}
