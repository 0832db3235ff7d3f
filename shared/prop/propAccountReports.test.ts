import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { propAccountReports } from './propAccountReports';
import { testRules } from './testAccount';

it('judges again only the account in which something changed', () => {
  const accounts = ['A', 'B'].map((name) => ({ name, displayName: name, prop: testRules() }));
  const [first, second] = [testTrade({ account: 'A', grossPnl: 10 }), testTrade({ account: 'B', grossPnl: 20 })];
  const before = propAccountReports(accounts, [], [first, second], '2026-06-10');
  const changed = { ...second, grossPnl: -2000.01 };
  const loadedAgain = structuredClone(accounts);
  const after = propAccountReports(loadedAgain, [], [first, changed], '2026-06-10', before);
  expect(after[0]).toBe(before[0]);
  expect(after[1]?.status.breachDay).not.toBeNull();

  const [a, b] = accounts;
  if (!a || !b) throw new Error('No accounts');
  const tighter = [{ ...a, prop: testRules({ drawdown: 5 }) }, b];
  const edited = propAccountReports(tighter, [], [first, changed], '2026-06-10', after);
  expect(edited[0]?.status.room).toBe(5); // the threshold has followed the balance to 50,005
});
