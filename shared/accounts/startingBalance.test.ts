import { expect, it } from 'vitest';
import { customRules } from '../prop/firmPresets';
import { testTrade } from '../stats/testTrade';
import type { Account } from './accounts';
import { startingBalance } from './startingBalance';

const account = (name: string, initialBalance: number): Account => ({
  name,
  displayName: name,
  initialBalance,
  isSim: false,
  trades: 0,
  balance: 0,
  prop: null,
});

it('measures the return on traded accounts with a starting balance alone', () => {
  const trades = [testTrade({ account: 'A', grossPnl: 300 }), testTrade({ account: 'B', grossPnl: 50 })];
  const prop = { ...customRules(1000), payouts: [{ date: '2025-03-05', amount: 200 }] };
  const accounts = [{ ...account('A', 1000), prop }, account('B', 0), account('C', 5000)];
  expect(startingBalance(accounts, trades)).toEqual({ start: 1000, accounts: 1, missing: 1, paidOut: true, net: 300 });
  expect(startingBalance([account('B', 0)], trades)).toEqual({
    start: 0,
    accounts: 0,
    missing: 0,
    paidOut: false,
    net: 0,
  });
});
