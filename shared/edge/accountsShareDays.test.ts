/*
 * Builds trades from short texts, account then day of March, and checks that only two accounts on
 * the same day count as sharing.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { accountsShareDays } from './accountsShareDays';

// In the last case B trades on the 04, which A already holds.
it.each([
  { name: 'one account', trades: ['A 03', 'A 03', 'A 04'], expected: false },
  { name: 'accounts one after the other', trades: ['A 03', 'A 04', 'B 05', 'B 06'], expected: false },
  { name: 'a copy', trades: ['A 03', 'A 04', 'B 04'], expected: true },
])('$name: $expected', ({ trades, expected }) => {
  const made = trades.map((text, id) => {
    const [account, day] = text.split(' ');
    return testTrade({ id, account, entryTime: `2025-03-${day}T10:00:00` });
  });
  expect(accountsShareDays(made)).toBe(expected);
});
