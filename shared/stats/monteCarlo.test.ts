/*
 * Checks the simulation against a slow, plain version of itself that draws from the same seeded
 * generator, and then its edge cases: rounding noise at the limit, a horizon past the results,
 * equal results and empty input. The helpers for steps and percentiles are tested at the end.
 */
import { expect, it } from 'vitest';
import { roundCents } from '../values/money';
import { percentile } from '../values/percentile';
import { seededRandom } from '../values/seededRandom';
import { type MonteCarloOptions, monteCarlo } from './monteCarlo';
import { sampleSteps } from './sampleSteps';

/**
 * Without a horizon a run is as long as the list of results, so tests that need another length set
 * it themselves.
 */
const options: MonteCarloOptions = { runs: 200, seed: 7, ruinLimit: 100, ruinFrom: 'high' };
// Cents that a double can't hold exactly, as most can't: a median between two runs often falls on half a cent.
const RESULTS = [120.53, -80.26, 40.07, -60.11, 15.79, -20.42, 90.3, -110.64];

it('gives the same simulation for the same seed, and another one for another', () => {
  const first = monteCarlo(RESULTS, options);
  expect(monteCarlo(RESULTS, options)).toEqual(first);
  expect(monteCarlo(RESULTS, { ...options, seed: 8 })?.p5).not.toEqual(first?.p5);
});

it('measures each run as a trader would, draw by draw', () => {
  // Draws must be taken in the same order as in `monteCarlo`, run by run and one number per trade,
  // or the runs no longer match.
  const random = seededRandom(options.seed);
  const runs = Array.from({ length: options.runs }, () => {
    const totals = [0];
    for (let trade = 0; trade < 30; trade += 1) {
      totals.push((totals.at(-1) ?? 0) + (RESULTS[Math.floor(random() * RESULTS.length)] ?? 0));
    }
    // The high counts the 0 at the start, so a run that loses from its first trade has fallen from
    // 0.
    const falls = totals.map((total, place) => Math.max(...totals.slice(0, place + 1)) - total);
    return { final: totals.at(-1) ?? 0, deepest: Math.max(...falls), lowest: Math.min(...totals) };
  });
  const ascending = (values: number[]) => values.sort((a, b) => a - b);
  const share = (count: number) => count / options.runs;

  const fromHigh = monteCarlo(RESULTS, { ...options, horizon: 30, keepDrawdowns: true });
  const finals = ascending(runs.map(({ final }) => final));
  expect(fromHigh?.final.median).toBe(roundCents(percentile(finals, 0.5)));
  expect(fromHigh?.final.worst).toBe(roundCents(finals[0] ?? 0));
  expect(fromHigh?.worst.at(-1)).toBe(fromHigh?.final.worst);
  // These falls are compared unrounded, so both sides have to add up the same draws in the same
  // order.
  expect(fromHigh?.drawdowns).toEqual(ascending(runs.map(({ deepest }) => deepest)));
  expect(fromHigh?.ruin).toBe(share(runs.filter(({ deepest }) => deepest >= 100).length));

  const fromStart = monteCarlo(RESULTS, { ...options, horizon: 30, ruinFrom: 'start' });
  expect(fromStart?.ruin).toBe(share(runs.filter(({ lowest }) => lowest <= -100).length));
});

it('counts a fall that misses the limit by rounding noise only', () => {
  const losses = [-0.7, -0.7, -0.7]; // 2.0999999999999996 lost in all
  // Every run loses the same 2.0999999999999996. That reaches 2.1 less half a cent, 2.095, but not
  // 2.105, so the share is 1 or 0 whatever is drawn.
  expect(monteCarlo(losses, { ...options, ruinLimit: 2.1 })?.ruin).toBe(1);
  expect(monteCarlo(losses, { ...options, ruinLimit: 2.11 })?.ruin).toBe(0);
});

it('keeps the trader’s own total past the last result', () => {
  const simulation = monteCarlo([10, -5, 10], { ...options, horizon: 5 });
  expect(simulation?.steps).toEqual([1, 2, 3, 4, 5]);
  expect(simulation?.actual).toEqual([10, 5, 15, 15, 15]);
});

it('has nothing to spread when all results are equal', () => {
  const simulation = monteCarlo([10, 10], { ...options, ruinLimit: Number.POSITIVE_INFINITY });
  // Each total is a new high, so nothing falls, and no fall reaches an infinite limit.
  expect(simulation).toMatchObject({ p5: [10, 20], p95: [10, 20], drawdown: { median: 0, p95: 0 }, ruin: 0 });
});

it.each([
  { name: 'no results', results: [], runs: 10 },
  { name: 'no runs', results: [10], runs: 0 },
])('answers nothing for $name', ({ results, runs }) => {
  expect(monteCarlo(results, { ...options, runs })).toBeNull();
});

it('records at most so many steps, the last trade among them', () => {
  expect(sampleSteps(3, 200)).toEqual([1, 2, 3]);
  expect(sampleSteps(1000, 200).slice(0, 2)).toEqual([5, 10]);
  expect(sampleSteps(10, 4)).toEqual([3, 5, 8, 10]); // 2.5, 5, 7.5 and 10, halves up
});

it('reads percentiles between the two nearest ranks', () => {
  const sorted = [10, 20, 30, 40];
  // Four values span three gaps: 0.05 × 3 = 0.15 of the way from 10 to 20 is 11.5. An empty list
  // gives 0.
  expect([percentile(sorted, 0.05), percentile(sorted, 0.5), percentile([], 0.5)]).toEqual([11.5, 25, 0]);
});
