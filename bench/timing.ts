export type Timing = {
  name: string;
  ms: number;
  /** How many times as long as the plainest loop that does the same work. */
  ratio?: number;
};

export function timeOnce(name: string, work: () => unknown): Timing {
  const start = performance.now();
  work();
  return { name, ms: performance.now() - start };
}

export function median(times: readonly number[]): number {
  return times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0;
}
