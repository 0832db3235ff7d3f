import type { ValueCount } from './countsByValue';

/** One bar for several whole numbers, both ends included. */
type StepCount = { from: number; to: number; count: number };

const STEPS = [1, 2, 5, 10, 20, 50, 100, 200, 500];

/** Puts the counts of a long range together in equal steps, so that no more than so many bars are left. */
export function countsByStep(counts: readonly ValueCount[], mostBars: number): StepCount[] {
  const first = counts[0]?.value ?? 0;
  const last = counts.at(-1)?.value ?? first;
  const step = STEPS.find((size) => Math.ceil(last / size) - Math.ceil(first / size) < mostBars) ?? last;
  const bars: StepCount[] = [];
  for (const { value, count } of counts) {
    const to = Math.ceil(value / step) * step;
    const bar = bars.at(-1);
    if (bar?.to === to) bar.count += count;
    else bars.push({ from: to - step + 1, to, count });
  }
  return bars;
}
