/** A stretch of a list: its first place, and the place after its last. */
type Run = { from: number; to: number };

/** The longest stretch of neighbours that pass the test; of equal ones the latest. */
export function longestRun<T>(items: readonly T[], test: (item: T) => boolean): Run {
  let longest: Run = { from: 0, to: 0 };
  let from = 0;
  let to = 0;
  for (const item of items) {
    to += 1;
    if (!test(item)) from = to;
    else if (to - from >= longest.to - longest.from) longest = { from, to };
  }
  return longest;
}

export function runLength({ from, to }: Run): number {
  return to - from;
}
