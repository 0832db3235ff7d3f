/** Something of a batch, by its place there, and a stored trade that it may stand for. */
type Pair<Stored> = {
  index: number;
  stored: Stored;
  /** The weightiest first. */
  differences: readonly number[];
};

/**
 * Answers the stored trade of each place in the batch. Those most alike find each other first, of equally alike ones those
 * that are given first, and each trade is answered only once.
 */
export function pairUp<Stored extends { id: number }>(pairs: readonly Pair<Stored>[]): Map<number, Stored> {
  const found = new Map<number, Stored>();
  const used = new Set<number>();
  for (const { index, stored } of pairs.toSorted(mostAlikeFirst)) {
    if (found.has(index) || used.has(stored.id)) continue;
    found.set(index, stored);
    used.add(stored.id);
  }
  return found;
}

function mostAlikeFirst(a: Pair<unknown>, b: Pair<unknown>): number {
  const place = a.differences.findIndex((difference, index) => difference !== b.differences[index]);
  return place === -1 ? 0 : (a.differences[place] ?? 0) - (b.differences[place] ?? 0);
}
