import type { EdgeGroup } from './edgeGroups';

/** The reliable groups that gained most surely, and those that lost most surely. */
export function rankGroups<T extends Pick<EdgeGroup, 'trades' | 'reliable' | 'average' | 'score'>>(
  groups: readonly T[],
  /** How many trades there are; a group that holds them all tells nothing. */
  total: number,
  count = 5,
): { best: T[]; worst: T[] } {
  const telling = groups.filter(({ trades, reliable }) => reliable && trades.length < total);
  return {
    best: telling
      .filter(({ average }) => (average ?? 0) > 0)
      .sort((a, b) => b.score - a.score)
      .slice(0, count),
    worst: telling
      .filter(({ average }) => (average ?? 0) < 0)
      .sort((a, b) => a.score - b.score)
      .slice(0, count),
  };
}
