import { PERIODS_PER_YEAR, sharpeRatio } from '../../stats/ratios';
import type { DayLog } from '../drawdown/dayLog';

/** What one run made, in cents. */
type RunResult = {
  profit: number;
  bestDay: number;
  /** The first day, from 1, that closed at the target or above; null when none did. */
  targetDay: number | null;
  /** Yearly, with the flat days counted in; null when the days don't tell. */
  sharpe: number | null;
  /** Endless for a profit without a losing day. */
  sortino: number | null;
};

// Below this part of the squares, what is left after taking off the mean's is mostly rounding.
const CANCELLED = 1e-9;

/** Hundreds of thousands of runs pass through here, so each day is looked at once. */
export function replayRun({ closes }: DayLog, days: Uint32Array, target: number, flatDays: number): RunResult {
  let profit = 0;
  let bestDay = Number.NEGATIVE_INFINITY;
  let targetDay = 0;
  let ahead = target;
  let squares = 0;
  // Those of losing days count as negative: asking each day whether it lost would take twice as long.
  let signedSquares = 0;
  for (let place = 0; place < days.length; place += 1) {
    const result = closes[days[place] ?? 0] ?? 0;
    profit += result;
    squares += result * result;
    signedSquares += result * Math.abs(result);
    if (result > bestDay) bestDay = result;
    if (profit >= ahead) {
      targetDay = place + 1;
      ahead = Number.POSITIVE_INFINITY;
    }
  }

  const count = days.length + flatDays;
  const mean = profit / count;
  const spread = squares - profit * mean;
  const yearly = mean * Math.sqrt(PERIODS_PER_YEAR);
  return {
    profit,
    bestDay,
    targetDay: targetDay || null,
    sharpe:
      count >= 2 && spread > squares * CANCELLED
        ? yearly / Math.sqrt(spread / (count - 1))
        : sharpeOf(closes, days, flatDays),
    sortino: sortinoOf(yearly, (squares - signedSquares) / 2, count),
  };
}

function sharpeOf(closes: Float64Array, days: Uint32Array, flatDays: number): number | null {
  const results = Array.from(days, (day) => closes[day] ?? 0);
  return sharpeRatio(results, flatDays).value;
}

function sortinoOf(yearly: number, lostSquares: number, count: number): number | null {
  if (count < 2) return null;
  if (lostSquares === 0) return yearly > 0 ? Number.POSITIVE_INFINITY : null;
  return yearly / Math.sqrt(lostSquares / count);
}
