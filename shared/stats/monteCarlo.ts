import { roundCents } from '../values/money';
import { percentile } from '../values/percentile';
import { seededRandom } from '../values/seededRandom';
import { sampleSteps } from './sampleSteps';

type MonteCarloRunOptions = {
  runs: number;
  seed: number;
  /** Trades in each run; as many as there are results unless given. */
  horizon?: number;
  /** The most steps kept of each run. */
  maxPoints?: number;
};

export type MonteCarloOptions = MonteCarloRunOptions & {
  /** The fall above 0 that counts as ruin, in the unit of the results; infinity for none. */
  ruinLimit: number;
  /** Whether that fall is measured from the run's high or from its start. */
  ruinFrom: 'high' | 'start';
  /** Answer every run's deepest fall too. */
  keepDrawdowns?: boolean;
};

type MonteCarloPaths = {
  /** The trade numbers that the five paths are given for. */
  steps: number[];
  p5: number[];
  median: number[];
  p95: number[];
  /** The run that ended lowest. */
  worst: number[];
  /** The results in their own order. */
  actual: number[];
  final: { p5: number; median: number; p95: number; worst: number };
  drawdown: { median: number; p95: number };
};

/** What doesn't depend on a ruin limit. */
export type MonteCarloRuns = MonteCarloPaths & {
  /** Every run's deepest fall, ascending: from its high, and from its start. */
  falls: Record<'high' | 'start', Float64Array>;
};

type MonteCarloResult = MonteCarloPaths & {
  /** Share of the runs that were ruined at any trade. */
  ruin: number;
  /** Ascending. */
  drawdowns?: number[];
};

const DEFAULT_MAX_POINTS = 200;

// A fall reaches the limit that it is shown as: 0.70 lost three times is 2.0999999999999996, a third of an R 0.999999.
const HALF_CENT = 0.005;

/** How results spread out when they come again in a random order, drawn with replacement. */
export function monteCarlo(results: readonly number[], options: MonteCarloOptions): MonteCarloResult | null {
  const simulated = monteCarloRuns(results, options);
  if (!simulated) return null;
  const { falls, ...paths } = simulated;
  return {
    ...paths,
    ruin: ruinShare(simulated, options.ruinLimit, options.ruinFrom),
    ...(options.keepDrawdowns && { drawdowns: [...falls.high] }),
  };
}

/** Share of the runs that fell by the limit at any trade. */
export function ruinShare({ falls }: MonteCarloRuns, limit: number, from: 'high' | 'start'): number {
  return shareReaching(falls[from], limit);
}

/** Share of the ascending falls that reach the limit. */
export function shareReaching(falls: Float64Array, limit: number): number {
  const kept = falls.findIndex((fall) => fall >= limit - HALF_CENT);
  return kept < 0 ? 0 : 1 - kept / falls.length;
}

/** The simulation without a ruin limit, to be kept while the trader tries several. */
export function monteCarloRuns(results: readonly number[], options: MonteCarloRunOptions): MonteCarloRuns | null {
  const { runs, seed } = options;
  if (results.length === 0 || runs < 1) return null;
  const count = Math.max(1, Math.round(options.horizon ?? results.length));
  const steps = sampleSteps(count, options.maxPoints ?? DEFAULT_MAX_POINTS);
  const { paths, finals, drawdowns, lows } = simulate(Float64Array.from(results), steps, runs, seed);

  const worstRun = finals.indexOf(finals.reduce((low, final) => Math.min(low, final)));
  const worst = paths.map((totals) => roundCents(totals[worstRun] ?? 0));
  const bands = paths.map((totals) => bandOf(totals.sort()));
  const lastBand = bandOf(finals.sort());
  drawdowns.sort();
  return {
    steps,
    p5: bands.map((band) => band.p5),
    median: bands.map((band) => band.median),
    p95: bands.map((band) => band.p95),
    worst,
    actual: totalsAt(steps, results),
    final: { ...lastBand, worst: roundCents(finals[0] ?? 0) },
    drawdown: { median: roundCents(percentile(drawdowns, 0.5)), p95: roundCents(percentile(drawdowns, 0.95)) },
    falls: { high: drawdowns, start: lows.map((low) => -low).sort() },
  };
}

type Simulation = {
  /** For each step, every run's total. */
  paths: Float64Array[];
  finals: Float64Array;
  drawdowns: Float64Array;
  /** The lowest total of each run, at most 0. */
  lows: Float64Array;
};

function simulate(pool: Float64Array, steps: readonly number[], runs: number, seed: number): Simulation {
  const random = seededRandom(seed);
  const simulation: Simulation = {
    paths: steps.map(() => new Float64Array(runs)),
    finals: new Float64Array(runs),
    drawdowns: new Float64Array(runs),
    lows: new Float64Array(runs),
  };
  for (let run = 0; run < runs; run += 1) simulateRun(simulation, run, pool, steps, random);
  return simulation;
}

function simulateRun(
  { paths, finals, drawdowns, lows }: Simulation,
  run: number,
  pool: Float64Array,
  steps: readonly number[],
  random: () => number,
): void {
  let total = 0;
  let high = 0;
  let low = 0;
  let deepest = 0;
  let trade = 0;
  for (const [place, totals] of paths.entries()) {
    const step = steps[place] ?? 0;
    // Tens of millions of draws pass through here. Whether a draw makes a new high can't be foreseen, and a processor
    // loses more time on a wrong guess than on the whole draw: so the high is raised by arithmetic, by the rise above it
    // or by 0. What remains to be asked is rare, because a new low is always a new deepest fall too.
    for (; trade < step; trade += 1) {
      total += pool[Math.floor(random() * pool.length)] ?? 0;
      const rise = total - high;
      high += (rise + Math.abs(rise)) / 2;
      if (high - total > deepest) {
        deepest = high - total;
        if (total < low) low = total;
      }
    }
    totals[run] = total;
  }
  finals[run] = total;
  drawdowns[run] = deepest;
  lows[run] = low;
}

function bandOf(sorted: Float64Array): { p5: number; median: number; p95: number } {
  return {
    p5: roundCents(percentile(sorted, 0.05)),
    median: roundCents(percentile(sorted, 0.5)),
    p95: roundCents(percentile(sorted, 0.95)),
  };
}

/** The running sum after each step; past the last result it stays where it is. */
function totalsAt(steps: readonly number[], results: readonly number[]): number[] {
  let total = 0;
  let trade = 0;
  return steps.map((step) => {
    for (; trade < Math.min(step, results.length); trade += 1) total += results[trade] ?? 0;
    return roundCents(total);
  });
}
