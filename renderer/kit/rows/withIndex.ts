/** The indexes of the rows to draw, in order, with one more that isn't in view. */
export function withIndex(indexes: number[], index: number | null, count: number): number[] {
  if (index === null || index >= count || indexes.includes(index)) return indexes;
  return [...indexes, index].sort((a, b) => a - b);
}
