/*
 * Runs heldAccounts and startHeld together: accounts are picked by the trades shown, dated by all
 * their trades, then summed where their spans overlap. Each stint becomes one trade on its first
 * and one on its last day.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { heldAccounts, startHeld } from './heldAccounts';

/** Account, first and last day of 2025; each begins with 25,000. */
type Stint = [name: string, first: string, last: string];

it.each<{ name: string; stints: Stint[]; start: number }>([
  {
    name: 'adds up accounts traded at the same time',
    stints: [
      ['A', '01-06', '06-02'],
      ['B', '03-03', '06-02'],
    ],
    start: 50_000,
  },
  {
    name: 'takes one that begins on the last day of another in its place',
    stints: [
      ['A', '01-06', '06-02'],
      ['B', '06-02', '06-20'],
    ],
    start: 25_000,
  },
])('$name, by all their trades', ({ stints, start }) => {
  const names = [...stints.map(([name]) => name), 'not shown'];
  const trades = [...stints, ['not shown', '01-06', '06-20']].flatMap(([account, ...days]) =>
    days.map((day) => testTrade({ account, entryTime: `2025-${day}T10:00:00` })),
  );
  // Only the last trade of each is shown. If the dates came from these alone, A and B would both
  // begin and end on 06-02, follow each other and give 25,000 instead of 50,000.
  const shown = stints.flatMap(([name]) => trades.findLast(({ account }) => account === name) ?? []);
  expect(startHeld(heldAccounts(names.map(account), shown, trades))).toBe(start);
});

function account(name: string) {
  return { name, displayName: name, initialBalance: 25_000, isSim: false, trades: 0, balance: 0, prop: null };
}
