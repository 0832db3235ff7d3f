/** One bar of a histogram of whole numbers. */
export type ValueCount = { value: number; count: number };

/** How often each whole number comes, from the smallest value to the largest. */
export function countsByValue(values: readonly number[]): ValueCount[] {
  if (values.length === 0) return [];
  const counts = new Map<number, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  const known = [...counts.keys()].sort((a, b) => a - b);
  const first = known[0] ?? 0;
  const last = known.at(-1) ?? first;
  return Array.from({ length: last - first + 1 }, (_, place) => ({
    value: first + place,
    count: counts.get(first + place) ?? 0,
  }));
}
