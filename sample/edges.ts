/*
 * Adds a few named combinations to the journal, each with a filter by strategy and, for some, by
 * side or symbol. The strategies are looked up by name, so they have to be in the journal before
 * this runs.
 */
import { applyEdgeCommand, listEdges } from '../main/store/edges';
import { listTagGroups } from '../main/store/tags/tagLists';
import { emptyEdgeFilter } from '../shared/edge/edges';
import type { Sample } from './sample';

/** Combinations that the trader studies. */
export function addEdges({ journal }: Sample): void {
  const strategies = listTagGroups(journal).find(({ kind }) => kind === 'strategy')?.tags ?? [];
  // A name that matches no strategy gives an empty list rather than an error.
  const withStrategy = (name: string) => ({
    ...emptyEdgeFilter().tags,
    strategies: strategies.filter((tag) => tag.name === name).map(({ id }) => id),
  });
  const edges = {
    'Opening range, long': { ...emptyEdgeFilter(), side: 'long' as const, tags: withStrategy('Opening range') },
    'Pullbacks in MNQ': { ...emptyEdgeFilter(), symbols: ['MNQ'], tags: withStrategy('Trend pullback') },
    'Failed breakouts': { ...emptyEdgeFilter(), tags: withStrategy('Failed breakout') },
  };
  for (const [name, filter] of Object.entries(edges)) {
    applyEdgeCommand(journal, { type: 'add', name });
    // The filter is set by id, which is looked up by name after adding, so the names here have to
    // differ.
    const id = listEdges(journal).find((edge) => edge.name === name)?.id;
    if (id !== undefined) applyEdgeCommand(journal, { type: 'setFilter', id, filter });
  }
}
