/*
 * Tests two summaries of prop accounts: propHealth, which rates how close each running account is
 * to its limits today, and monthCompliance, which counts how a month kept them. Both get accounts
 * and trades from the two small builders below, whose trades belong to account A unless a test
 * says otherwise. The test rules allow a drawdown of 2,000, which the amounts in the tables are
 * measured against.
 */
import { expect, it } from 'vitest';
import type { Account } from '../accounts/accounts';
import { testTrade } from '../stats/testTrade';
import type { StoredTrade } from '../trades/trade';
import { monthCompliance } from './monthCompliance';
import { propHealth } from './propHealth';
import type { PropRules } from './propRules';
import { testRules } from './testAccount';

const TODAY = '2026-03-31';

/**
 * The initial balance of 0 does not matter to the checks, which work from the rules and the
 * trades.
 */
function account(name: string, prop: PropRules | null): Account {
  return { name, displayName: `My ${name}`, initialBalance: 0, isSim: false, trades: 0, balance: 0, prop };
}

function result(grossPnl: number, day = TODAY, fields: Partial<StoredTrade> = {}): StoredTrade {
  return testTrade({ account: 'A', grossPnl, entryTime: `${day}T10:00:00`, ...fields });
}

const daily = { dailyLossLimit: 1000 };

// The edges are inclusive: losing 1,000 of 2,000 leaves exactly half and is still good, a cent
// more warns, and 499.99 left is under a quarter and bad. Between drawdown and daily limit the
// smaller share decides: after losing 800, a fifth of the daily 1,000 is left against three fifths
// of the drawdown. At equal shares, both 40%, the drawdown is named.
it.each([
  { name: 'plenty', rules: daily, trades: [result(-500)], state: 'Within limits', tone: 'good' },
  { name: 'half of the drawdown', rules: {}, trades: [result(-1000)], state: 'Within limits', tone: 'good' },
  { name: 'less', rules: {}, trades: [result(-1000.01)], state: 'Getting close to the drawdown limit', tone: 'warn' },
  { name: 'under a quarter', rules: {}, trades: [result(-1500.01)], state: 'Near the drawdown limit', tone: 'bad' },
  { name: 'less today', rules: daily, trades: [result(-800)], state: 'Near the daily loss limit', tone: 'bad' },
  // 800 of 2,000 and 400 of 1,000.
  {
    name: 'equal shares',
    rules: daily,
    trades: [result(-600, '2026-03-30'), result(-600)],
    state: 'Getting close to the drawdown limit',
    tone: 'warn',
  },
  { name: 'nothing today', rules: daily, trades: [result(-1000)], state: 'Daily loss limit reached', tone: 'bad' },
  { name: 'nothing at all', rules: daily, trades: [result(-2000.01)], state: 'Breached today', tone: 'bad' },
])('an account with $name left: $state', ({ rules, trades, state, tone }) => {
  const rows = propHealth([account('A', testRules(rules))], trades, [], TODAY);
  // The result of today is that of the last trade alone: -600 for the equal shares, although the
  // account lost 1,200 in all.
  expect(rows).toMatchObject([{ displayName: 'My A', today: trades.at(-1)?.grossPnl, state, tone }]);
});

it('leaves out accounts that are over, moved on or not chosen', () => {
  const accounts = [
    account('Own', null),
    account('A', testRules()),
    account('Passed', testRules({ fundedAccount: 'Funded' })),
    account('Funded', testRules({ phase: 'funded' })),
  ];
  // Breaks account A the day before, so it is over today and not merely breached today.
  const trades = [result(-3000, '2026-03-30')];
  const names = (chosen: string[]) => propHealth(accounts, trades, chosen, TODAY).map(({ name }) => name);
  // An empty choice stands for all accounts.
  expect(names([])).toEqual(['Funded']);
  expect(names(['Own', 'A'])).toEqual([]);
});

it('sums how months kept the limits', () => {
  const accounts = [
    account('A', testRules({ ...daily, fundedAccount: 'B' })),
    account('B', testRules({ maxContracts: 2 })),
    account('Idle', testRules({ dailyLossLimit: 1 })),
  ];
  // A's two trades share a day that ends at -900, yet it counts as a limit day because the loss
  // touched 1,000 first. Both of B's trades are one contract over its limit of 2, one in each
  // month.
  const trades = [
    result(50, '2026-04-01', { account: 'B', quantity: 3 }),
    result(-1000),
    result(100),
    result(100, '2026-03-02', { account: 'B', quantity: 3 }),
  ];
  // One replay answers for all the months asked below.
  const inMonth = monthCompliance(accounts, trades, []);
  expect(inMonth('2026-03')).toEqual({
    accounts: 2,
    days: 2,
    limitDays: 1,
    hasDailyLimit: true,
    trades: 3,
    contractBreaches: 1,
    hasContractLimit: true,
  });
  // A and Idle have daily limits but did not trade in April, so they do not count towards it.
  expect(inMonth('2026-04')).toMatchObject({ days: 1, hasDailyLimit: false, contractBreaches: 1 });
  expect(inMonth('2026-05')).toBeNull();
  expect(monthCompliance(accounts, trades, ['A'])('2026-04')).toBeNull();
});
