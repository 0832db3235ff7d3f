import { average, sumOf } from './average';

/** Trading days in a year. */
export const PERIODS_PER_YEAR = (365.25 * 5) / 7;
/** The fewest days that a ratio or a yearly pace can be told from. */
export const MIN_OBSERVATIONS = 2;
/** Yearly return that the Sharpe ratio takes for granted. */
const RISK_FREE_RATE = 0;
/** Daily return that the Sortino ratio measures losses from. */
const MINIMUM_ACCEPTABLE_RETURN = 0;

// Equal days leave a spread of rounding noise, up to 0.00001 in R; dividing by it would give an absurd ratio.
const NOISE_FLOOR = 1e-10;

export type RatioIssue = 'noRisk' | 'fewDays' | 'noVariation' | 'noLosses';
/** A ratio, or why there is none. */
type RatioResult = { value: number; issue: null } | { value: null; issue: RatioIssue };

/** Yearly reward for each unit of spread. `flatDays` counts further days of 0 that the list leaves out. */
export function sharpeRatio(returns: readonly number[], flatDays = 0): RatioResult {
  const count = returns.length + flatDays;
  if (count < MIN_OBSERVATIONS) return without('fewDays');
  const mean = sumOf(returns) / count;
  const squares = sumOf(returns.map((r) => (r - mean) ** 2)) + flatDays * mean ** 2;
  const variance = squares / (count - 1);
  if (variance <= NOISE_FLOOR) return without('noVariation');
  return yearly((mean - RISK_FREE_RATE / PERIODS_PER_YEAR) / Math.sqrt(variance));
}

/** As `sharpeRatio`, with the losing days alone as the spread. */
export function sortinoRatio(returns: readonly number[], flatDays = 0): RatioResult {
  const count = returns.length + flatDays;
  if (count < MIN_OBSERVATIONS) return without('fewDays');
  const shortfallOf = (r: number) => Math.min(r - MINIMUM_ACCEPTABLE_RETURN, 0) ** 2;
  const shortfall = sumOf(returns.map(shortfallOf)) + flatDays * shortfallOf(0);
  if (shortfall <= NOISE_FLOOR) return without('noLosses');
  const mean = sumOf(returns) / count;
  return yearly((mean - MINIMUM_ACCEPTABLE_RETURN) / Math.sqrt(shortfall / count));
}

function without(issue: RatioIssue): RatioResult {
  return { value: null, issue };
}

function yearly(daily: number): RatioResult {
  return { value: daily * Math.sqrt(PERIODS_PER_YEAR), issue: null };
}

/** What a year brings at the mean day's result. */
export function annualPace(days: readonly { result: number }[]): number | null {
  const mean = average(days.map((day) => day.result));
  return mean === null || days.length < MIN_OBSERVATIONS ? null : mean * PERIODS_PER_YEAR;
}

/** The average gain against the average loss: infinite without losses, null when nothing was won or lost. */
export function rewardToRisk(results: readonly number[]): number | null {
  const gain = average(results.filter((result) => result > 0));
  const loss = average(results.filter((result) => result < 0));
  if (loss === null) return gain === null ? null : Number.POSITIVE_INFINITY;
  return (gain ?? 0) / -loss;
}
