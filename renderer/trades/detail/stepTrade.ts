/** The neighbour of a trade in the order of its list: -1 is the one before, 1 the one after. */
export function stepTrade(orderedIds: readonly number[], currentId: number, step: -1 | 1): number | undefined {
  const place = orderedIds.indexOf(currentId);
  return place < 0 ? undefined : orderedIds[place + step];
}
