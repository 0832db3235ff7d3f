/*
 * Checks the saved edges through the same two functions that change and list them, on a new
 * journal for each test. Commands go in through `edit`, and `listEdges` shows what was stored, in
 * its order. One test changes the stored text directly, which no command can do.
 */
import { beforeEach, expect, it } from 'vitest';
import { type EdgeCommand, emptyEdgeFilter, isEdgeCommand } from '../../shared/edge/edges';
import type { Journal } from './database';
import { applyEdgeCommand, listEdges } from './edges';
import { openTestJournal } from './testJournal';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

const edit = (command: EdgeCommand) => applyEdgeCommand(journal, command);
const names = () => listEdges(journal).map((edge) => edge.name);

it('puts a new edge last and keeps names apart', () => {
  for (const name of ['First', ' Second ', 'Third']) edit({ type: 'add', name });
  const [first, second] = listEdges(journal);
  // This leaves positions 1 and 3. The new edge gets 4, one more than the highest; a count of the
  // edges would give 3, the same as “Third”.
  edit({ type: 'delete', id: second?.id ?? 0 });
  edit({ type: 'delete', id: 999 });
  edit({ type: 'add', name: 'New' });
  // An edge may take its own name in other letters, since a rename doesn't compare it with itself.
  edit({ type: 'rename', id: first?.id ?? 0, name: 'FIRST' });
  expect(names()).toEqual(['FIRST', 'Third', 'New']);
  expect(() => edit({ type: 'add', name: 'third ' })).toThrow('There is already an edge called “third”.');
  // The blank name isn't what is reported: whether the edge exists is checked first.
  expect(() => edit({ type: 'rename', id: 999, name: ' ' })).toThrow('That edge no longer exists.');
});

it('keeps its conditions, and reads ones that make no sense as none', () => {
  edit({ type: 'add', name: 'Morning longs' });
  const id = listEdges(journal)[0]?.id ?? 0;
  const filter = { ...emptyEdgeFilter(), side: 'long' as const, values: [{ name: 'RSI', max: 30 }] };
  edit({ type: 'setFilter', id, filter });
  expect(listEdges(journal)).toEqual([{ id, name: 'Morning longs', filter }]);
  // A side that doesn't exist spoils the whole filter, so the sound RSI condition goes as well.
  journal.prepare(`UPDATE edges SET filter_json = replace(filter_json, 'long', 'up')`).run();
  expect(listEdges(journal)).toEqual([{ id, name: 'Morning longs', filter: emptyEdgeFilter() }]);
});

it('has no date: such a filter is refused', () => {
  const date = { preset: 'all', anchor: '2024-06-03', from: '2024-06-03', to: '2024-06-03' };
  expect(isEdgeCommand({ type: 'setFilter', id: 1, filter: emptyEdgeFilter() })).toBe(true);
  expect(isEdgeCommand({ type: 'setFilter', id: 1, filter: { ...emptyEdgeFilter(), date } })).toBe(false);
});
