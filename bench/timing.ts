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
