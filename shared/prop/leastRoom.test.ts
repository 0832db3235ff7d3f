import { expect, it } from 'vitest';
import { heldAccounts } from '../accounts/heldAccounts';
import { testTrade } from '../stats/testTrade';
import { leastRoom } from './leastRoom';
import type { PropRules } from './propRules';
import { testRules } from './testAccount';

/** Each may lose 2,000 before its trades. */
const ACCOUNTS: { name: string; net: number; day?: string; start?: number; rules?: Partial<PropRules> | null }[] = [
  { name: 'own', net: -4000, day: '06-02', rules: null },
  { name: 'unknown', net: -100, day: '06-02', start: 0, rules: null },
  { name: 'without a drawdown', net: -4000, day: '06-02', rules: { drawdown: 0 } },
  { name: 'failed', net: -2001, day: '06-02' },
  {
    name: 'passed',
    net: 100,
    day: '06-01',
    rules: { profitTarget: 100, drawdown: 1500, dailyLossLimit: 700, dailyLossBreaches: true },
  },
  { name: 'failed long ago', net: -2001, day: '04-01' },
  { name: 'left', net: -1900, day: '04-30' },
  { name: 'tight', net: -1500, day: '05-02', rules: { dailyLossLimit: 400 } },
  { name: 'wide', net: -200, day: '06-02', rules: { dailyLossLimit: 900, dailyLossBreaches: true } },
  { name: 'untraded', net: 0, rules: { drawdown: 2500 } },
];

it.each([
  {
    shown: ACCOUNTS.map(({ name }) => name),
    expected: { displayName: 'tight', room: 500, isNew: false, inDay: { displayName: 'wide', room: 900 } },
  },
  { shown: ['tight', 'untraded'], expected: { displayName: 'tight', room: 500, isNew: false } },
  { shown: ['passed', 'untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  {
    shown: ['passed', 'left'],
    expected: {
      displayName: 'A new account like passed',
      room: 1500,
      isNew: true,
      inDay: { displayName: 'A new account like passed', room: 700 },
    },
  },
  {
    shown: ['failed long ago', 'unknown'],
    expected: { displayName: 'A new account like failed long ago', room: 2000, isNew: true },
  },
  { shown: ['failed long ago', 'untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  { shown: ['failed long ago', 'without a drawdown'], expected: null },
  { shown: ['own', 'failed', 'left'], expected: null },
])('finds the account that can lose least among $shown', ({ shown, expected }) => {
  const trades = ACCOUNTS.flatMap(({ name, net, day }, id) =>
    day ? testTrade({ id, account: name, grossPnl: net, entryTime: `2025-${day}T10:00:00` }) : [],
  );
  const accounts = ACCOUNTS.filter(({ name }) => shown.includes(name)).map(({ name, day, start = 50_000, rules }) => ({
    name,
    displayName: name,
    initialBalance: start,
    isSim: false,
    trades: day ? 1 : 0,
    balance: 0,
    prop: rules === null ? null : testRules(rules),
  }));
  expect(leastRoom(accounts, heldAccounts(accounts, trades, trades), trades)).toEqual(expected);
});
