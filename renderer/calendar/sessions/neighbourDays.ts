type Neighbours = { previous?: string; next?: string };

/** The days around one that need not be listed itself; missing beyond either end. The list is in order. */
export function neighbourDays(days: readonly string[], day: string): Neighbours {
  return { previous: days.findLast((other) => other < day), next: days.find((other) => other > day) };
}
