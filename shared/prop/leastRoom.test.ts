/*
 * Runs leastRoom over one table of accounts whose results, last trading days and rules differ, and
 * states which account is expected to have the least left to lose. Every case builds trades for
 * the whole table, lets withTheirTrades join them to the accounts, then picks chosen accounts,
 * copies and bystanders by name. Names therefore have to be unique in the table and match the
 * strings in the cases. The cases cover accounts at stake, the fallback to an untraded account,
 * the fallback to a new one, and the answer null.
 */
import { expect, it } from 'vitest';
import { withTheirTrades } from '../accounts/heldAccounts';
import { testTrade } from '../stats/testTrade';
import { type AccountRoom, leastRoom } from './leastRoom';
import type { PropRules } from './propRules';
import { testRules } from './testAccount';

/** Each may lose 2,000 before its trades, the last of which is on the day. */
const ACCOUNTS: {
  name: string;
  net: number;
  /**
   * Left out for an account without trades; its net is then not used.
   */
  day?: string;
  /**
   * 50,000 when left out. With 0 isUnlimited does not count the account, so 'unknown' does not
   * block a proposal the way 'own' does.
   */
  start?: number;
  isSim?: boolean;
  /**
   * Null makes an account without a firm, left out means the plain test rules, and a partial set
   * overrides single rules.
   */
  rules?: Partial<PropRules> | null;
}[] = [
  { name: 'own', net: -4000, day: '06-02', rules: null },
  { name: 'given up', net: -49_850, day: '06-02', rules: null },
  { name: 'practice', net: 100, day: '06-02', isSim: true, rules: null },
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
  { name: 'tight', net: -1500, day: '05-26', rules: { dailyLossLimit: 400 } },
  { name: 'wide', net: -200, day: '06-02', rules: { dailyLossLimit: 900, dailyLossBreaches: true } },
  { name: 'untraded', net: 0, rules: { drawdown: 2500 } },
  { name: 'without rules yet', net: 0, rules: { drawdown: 0 } },
];

// In the first case 'tight' has 2,000 - 1,500 = 500 of room. Its daily limit of 400 breaches
// nothing, so the room in a day comes from 'wide' with 900; the 700 of 'passed' does not count, as
// that account is no longer active. 'left' has just 100 of room but last traded weeks before the
// others, and wins only where it is the sole chosen account.
it.each<{ chosen: string[]; copies?: string[]; others?: string[]; expected: AccountRoom | null }>([
  {
    chosen: ACCOUNTS.map(({ name }) => name),
    expected: { displayName: 'tight', room: 500, isNew: false, inDay: { displayName: 'wide', room: 900 } },
  },
  { chosen: ['tight', 'untraded'], expected: { displayName: 'tight', room: 500, isNew: false } },
  { chosen: ['passed', 'untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  {
    chosen: ['passed', 'left'],
    expected: {
      displayName: 'A new account like passed',
      room: 1500,
      isNew: true,
      inDay: { displayName: 'A new account like passed', room: 700 },
    },
  },
  {
    chosen: ['failed long ago', 'unknown'],
    expected: { displayName: 'A new account like failed long ago', room: 2000, isNew: true },
  },
  { chosen: ['failed long ago', 'untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  { chosen: ['failed long ago', 'without a drawdown'], expected: null },
  { chosen: ['own', 'failed', 'left'], expected: null },
  { chosen: ['passed'], others: ['untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  { chosen: ['own', 'untraded'], expected: { displayName: 'untraded', room: 2500, isNew: true } },
  {
    chosen: ['failed', 'without rules yet'],
    expected: { displayName: 'A new account like failed', room: 2000, isNew: true },
  },
  {
    chosen: ['given up', 'failed'],
    expected: { displayName: 'A new account like failed', room: 2000, isNew: true },
  },
  {
    chosen: ['practice', 'failed long ago'],
    expected: { displayName: 'A new account like failed long ago', room: 2000, isNew: true },
  },
  {
    chosen: ['wide'],
    copies: ['tight'],
    expected: { displayName: 'tight', room: 500, isNew: false, inDay: { displayName: 'wide', room: 900 } },
  },
  {
    chosen: ['left'],
    copies: ['wide'],
    expected: { displayName: 'left', room: 100, isNew: false, inDay: { displayName: 'wide', room: 900 } },
  },
  { chosen: ['own'], copies: ['tight'], expected: { displayName: 'tight', room: 500, isNew: false } },
])(
  'finds the account that can lose least among $chosen, copied to $copies',
  ({ chosen, copies = [], others = [], expected }) => {
    // Ids come from the place in the table. The second trade lies before every day listed, so the
    // first one decides when an account was last used.
    const trades = ACCOUNTS.flatMap(({ name, net, day }, id) =>
      day
        ? [
            testTrade({ id, account: name, grossPnl: net, entryTime: `2025-${day}T10:00:00` }),
            testTrade({ id: -id, account: name, entryTime: '2025-03-03T10:00:00' }),
          ]
        : [],
    );
    const accounts = ACCOUNTS.map(({ name, start = 50_000, isSim = false, rules }) => ({
      name,
      displayName: name,
      initialBalance: start,
      isSim,
      trades: 0,
      balance: 0,
      prop: rules === null ? null : testRules(rules),
    }));
    const held = withTheirTrades(accounts, trades);
    const named = (...names: string[]) => held.filter(({ name }) => names.includes(name));
    // Holds the case's own accounts and no more: leastRoom looks here for an untraded account to
    // propose, and 'untraded' would otherwise turn up in cases that expect a new account.
    const journal = named(...chosen, ...copies, ...others);
    // leastRoom sets inDay even when it is undefined. toEqual takes that as equal to a missing
    // key, yet still fails when a room in a day appears that the case does not list.
    expect(leastRoom(named(...chosen), named(...copies), journal, trades)).toEqual(expected);
  },
);
