/*
 * Checks that a cached read is repeated only after the journal has changed, and that two journals
 * never share a state.
 */
import { expect, it } from 'vitest';
import { addAccount, listAccounts } from './accounts/accounts';
import { openDatabase } from './database';
import { journalState } from './journalState';
import { whileUnchanged } from './whileUnchanged';

// The cache reads on the first call, so A is in it already. `toBe` compares identity, which a
// second read with equal content would fail.
it('reads again only after a change', () => {
  const journal = openDatabase(':memory:');
  const accounts = whileUnchanged(journal, () => listAccounts(journal));
  addAccount(journal, 'A');
  const first = accounts();
  expect(accounts()).toBe(first);
  addAccount(journal, 'B');
  expect(accounts()).toMatchObject([{ name: 'A' }, { name: 'B' }]);
});

it('takes a journal that was opened in its place for another one, however alike they are', () => {
  const [first, second] = [openDatabase(':memory:'), openDatabase(':memory:')];
  expect(journalState(first)).toBe(journalState(first));
  expect(journalState(first)).not.toBe(journalState(second));
});
