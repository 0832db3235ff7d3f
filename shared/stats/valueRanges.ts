import { distributionOf } from './distributionOf';

/** The items whose value lies from the first bound up to, but not at, the second one; with one bound alone, it is that. */
type ValueRange<T> = { bounds: number[]; items: T[] };

/** Groups the items into about `target` ranges of a value that trades carry. */
export function valueRanges<T>(items: readonly T[], value: (item: T) => number, target: number): ValueRange<T>[] {
  // Of whole numbers a range from 5 to 6 holds the 5 alone.
  const areWhole = items.every((item) => Number.isInteger(value(item)));
  return distributionOf(items, value, target, areWhole ? 1 : undefined).map(({ from, to, items }) => ({
    bounds: areWhole && to - from === 1 ? [from] : [from, to],
    items,
  }));
}
