import { expect, it } from 'vitest';
import { heldAccounts } from '../accounts/heldAccounts';
import { testTrade } from '../stats/testTrade';
import { leastRoom } from './leastRoom';
import type { PropRules } from './propRules';
import { testRules } from './testAccount';

/** Each may lose 2,000 before its trades. */
const ACCOUNTS: { name: string; net: number; day: string; rules?: Partial<PropRules> | null }[] = [
  { name: 'own', net: -4000, day: '06-02', rules: null },
  { name: 'without a drawdown', net: -4000, day: '06-02', rules: { drawdown: 0 } },
  { name: 'failed', net: -2001, day: '06-02' },
  { name: 'passed', net: 100, day: '06-02', rules: { profitTarget: 100, drawdown: 50 } },
  { name: 'left', net: -1900, day: '05-01' },
  { name: 'tight', net: -1500, day: '05-02' },
  { name: 'wide', net: -200, day: '06-02' },
];

it.each([
  { shown: ACCOUNTS.map(({ name }) => name), expected: { displayName: 'tight', room: 500 } },
  { shown: ['wide'], expected: { displayName: 'wide', room: 1800 } },
  { shown: ['own', 'failed', 'left'], expected: null },
])('finds the account that can lose least among $shown', ({ shown, expected }) => {
  const trades = ACCOUNTS.map(({ name, net, day }, id) =>
    testTrade({ id, account: name, grossPnl: net, entryTime: `2025-${day}T10:00:00` }),
  );
  const accounts = ACCOUNTS.map(({ name, rules }) => ({
    name,
    displayName: name,
    initialBalance: 50_000,
    isSim: false,
    trades: 1,
    balance: 0,
    prop: rules === null ? null : testRules(rules),
  }));
  const held = heldAccounts(
    accounts,
    trades.filter(({ account }) => shown.includes(account)),
    trades,
  );
  expect(leastRoom(held, trades)).toEqual(expected);
});
