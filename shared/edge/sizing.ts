import { average } from '../stats/average';
import { monteCarloRuns, shareReaching } from '../stats/monteCarlo';
import { rewardToRisk } from '../stats/ratios';
import { standardError } from '../stats/standardError';
import { roundCents } from '../values/money';
import { percentile } from '../values/percentile';
import { seededRandom } from '../values/seededRandom';

/**
 * How much of the balance to risk on a trade, from what the trades made in R. A few lucky ones would triple the risk of a
 * trader without an edge: so all but the average goes by results that are lower by what may well be luck.
 */
export type SizingSuggestion = {
  trades: number;
  /** By which each result counted lower, in R. */
  luck: number;
  winRate: number;
  /** The average win against the average loss; null without a loss. */
  payoff: number | null;
  averageR: number;
  kelly: number;
  halfKelly: number;
  /** The fall that the runs stay within at the confidence. */
  drawdownR: number;
  confidence: number;
  /** Trades in each run. */
  horizon: number;
  /** The risk at which that fall just reaches the limit. */
  capped: number;
  suggested: number;
  /** Share of the runs that reach the limit at the suggestion. */
  chanceOfLimit: number;
  /** The same at another risk. */
  chanceAt: (risk: number) => number;
  /** The same for who goes on as before, at the risk so far. */
  chanceAsTraded: (risk: number) => number;
};

/** How far each of many runs fell in R, ascending: from a high, or on its worst day. */
export type SizingRuns = {
  horizon: number;
  /** With each result lower by what may well be luck. */
  falls: Float64Array;
  /** With the results as they were: what to expect of going on. */
  asTraded: Float64Array;
};

/** In R. Many runs lose just as much, such as three times 1R: to stay within the limit, they must not reach it. */
const CENT = 0.01;

const RUNS = 2000;
const SEED = 7;

/** The deepest fall of each run. It is the long part of the work, which needs no limit and no confidence. */
export function sizingRuns(results: readonly number[], horizon?: number): SizingRuns {
  return runsOf(results, horizon, (drawn, count) => {
    const simulated = monteCarloRuns(drawn, { runs: RUNS, seed: SEED, horizon: count, maxPoints: 1 });
    return simulated?.falls.high ?? new Float64Array();
  });
}

/** The worst day of each run. All are as full as the fullest one so far: such days are those that reach a daily limit. */
export function dayRuns(results: readonly number[], horizon: number | undefined, fullestDay: number): SizingRuns {
  return runsOf(results, horizon, (drawn, count) => {
    const random = seededRandom(SEED);
    const worstDays = Float64Array.from({ length: RUNS }, () => {
      let worst = 0;
      let day = 0;
      for (let trade = 0; trade < count; trade += 1) {
        if (trade % fullestDay === 0) day = 0;
        day += drawn[Math.floor(random() * drawn.length)] ?? 0;
        if (day < worst) worst = day;
      }
      return -worst;
    });
    return worstDays.sort();
  });
}

function runsOf(
  results: readonly number[],
  ahead = results.length,
  fallsOf: (drawn: readonly number[], count: number) => Float64Array,
): SizingRuns {
  const horizon = Math.max(1, Math.round(ahead));
  return { horizon, falls: fallsOf(withoutLuck(results), horizon), asTraded: fallsOf(results, horizon) };
}

/** Half of what Kelly's formula gives, capped so that a drawdown stays within the limit; null for too few results. */
export function sizingSuggestion(
  results: readonly number[],
  { horizon, falls, asTraded }: SizingRuns,
  /** Share of the balance. */
  limit: number,
  confidence = 0.95,
  /** R may be any amount. Then the average loss tells what a trade puts at stake, or the risk would follow that amount. */
  isAnyAmount = false,
): SizingSuggestion | null {
  if (results.length < 2) return null;
  const counted = withoutLuck(results);
  const wins = counted.filter((r) => r > 0).length;
  const losses = counted.filter((r) => r < 0).length;
  const winRate = wins + losses === 0 ? 0 : wins / (wins + losses);
  const payoff = losses === 0 ? null : rewardToRisk(counted);
  // Trades that only won don't tell what a loss takes: a sure edge in them would put the whole limit on the next one.
  const kelly = payoff === null ? 0 : Math.max(0, winRate - (1 - winRate) / payoff);
  const stake = (isAnyAmount && average(counted.flatMap((r) => (r < 0 ? -r : [])))) || 1;
  const halfKelly = kelly / 2 / stake;
  const drawdownR = Math.max(stake, percentile(falls, confidence) + CENT * stake);
  const capped = limit / drawdownR;
  const suggested = roundShare(Math.min(capped, halfKelly));
  const chanceAt = (risk: number) => (risk > 0 ? shareReaching(falls, limit / risk) : 0);
  return {
    trades: results.length,
    luck: roundCents(standardError(results)),
    winRate,
    payoff,
    averageR: roundCents(average(results) ?? 0),
    kelly: roundShare(kelly),
    halfKelly: roundShare(halfKelly),
    drawdownR: roundCents(drawdownR),
    confidence,
    horizon,
    capped: roundShare(capped),
    suggested,
    chanceOfLimit: chanceAt(suggested),
    chanceAt,
    chanceAsTraded: (risk) => shareReaching(asTraded, limit / risk),
  };
}

function withoutLuck(results: readonly number[]): number[] {
  const luck = results.length < 2 ? 0 : standardError(results);
  return results.map((r) => r - luck);
}

/** Takes off the noise alone, so that a share that was written as a percentage comes back as the same share. */
export function roundShare(share: number): number {
  return Math.round(share * 1e12) / 1e12;
}
