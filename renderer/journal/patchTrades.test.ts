/*
 * Checks that patching replaces a trade by its id, sorts the list again and keeps untouched trades
 * as the same objects.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../shared/stats/testTrade';
import { patchTrades } from './patchTrades';

it.each([
  { change: 'note', changes: { journalNote: 'moved the stop' }, order: [3, 2, 1] },
  { change: 'entry time', changes: { entryTime: '2025-03-04T10:00:00' }, order: [2, 3, 1] },
])('keeps the latest entry first after a changed $change, and the others the same objects', ({ changes, order }) => {
  const list = [3, 2, 1].map((id) => testTrade({ id, entryTime: `2025-03-0${id}T10:00:00` }));
  const fresh = testTrade({ ...list[1], ...changes });
  // Trade 9 isn't in the list and has to stay out: patching replaces records but adds none.
  const patched = patchTrades(list, [fresh, testTrade({ id: 9 })]);
  expect(patched.map(({ id }) => id)).toEqual(order);
  expect([list[0], fresh, list[2]].every((trade) => trade && patched.includes(trade))).toBe(true);
});
