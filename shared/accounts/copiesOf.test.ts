/*
 * Checks copiesOf with a pair of trades a day for up to 28 days: the chosen account's and, two
 * seconds later, the other's. Each case alters the newest copies and expects the other account to
 * be returned or not. Seconds don't count, since trades are compared by minute, direction,
 * quantity and symbol.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import type { StoredTrade } from '../trades/trade';
import { copiesOf } from './copiesOf';

/** The chosen account's trades: one a day, latest first. */
const DAYS = Array.from({ length: 28 }, (_, place) => String(28 - place).padStart(2, '0'));

// More than half must match: 9 changes leave 11 of 20, which is enough, while 10 leave 10, which
// is not. If all 28 days counted, 18 matches would still pass.
it.each<{ name: string; count?: number; changed: number; change: Partial<StoredTrade>; expected: boolean }>([
  { name: 'the same trades', changed: 0, change: {}, expected: true },
  { name: 'nothing yet', count: 0, changed: 0, change: {}, expected: false },
  { name: 'the same but for 9 of the latest 20', changed: 9, change: { quantity: 2 }, expected: true },
  { name: 'other sizes in 10 of them', changed: 10, change: { quantity: 2 }, expected: false },
  { name: 'other symbols', changed: 10, change: { symbol: 'NQ' }, expected: false },
  { name: 'other directions', changed: 10, change: { direction: 'short' }, expected: false },
  { name: 'other minutes', changed: 10, change: { entryTime: '2025-03-03T11:00:00' }, expected: false },
  { name: 'one of two', count: 2, changed: 1, change: { quantity: 2 }, expected: false },
])('takes an account for a copy by its trades: $name', ({ count = DAYS.length, changed, change, expected }) => {
  // Newest first, as copiesOf takes the first 20 it meets as the latest.
  const trades = DAYS.flatMap((day, place) => {
    const trade = testTrade({ account: 'chosen', entryTime: `2025-03-${day}T10:00:01` });
    const copy = { ...trade, account: 'other', entryTime: `2025-03-${day}T10:00:03`, ...(place < changed && change) };
    return place < count ? [copy, trade] : [trade];
  });
  const [chosen, other] = [{ name: 'chosen' }, { name: 'other' }];
  expect(copiesOf([chosen], [chosen, other], trades)).toEqual(expected ? [other] : []);
});
