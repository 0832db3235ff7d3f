/*
 * Checks which accounts the next trades may go to, and the balance that counts for them, from a
 * table of short stints. A stint becomes two trades, on its first and last day, with the net
 * result on the last one. withTheirTrades joins these to the accounts, and both functions under
 * test read that same joined list.
 */
import { expect, it } from 'vitest';
import { testRules } from '../prop/testAccount';
import { testTrade } from '../stats/testTrade';
import { atStake, balanceAtStake } from './atStake';
import { withTheirTrades } from './heldAccounts';

/** First and last day of 2025, if it was traded, and what it made. */
type Stint = [] | [first: string, last: string, net?: number];

/** Each begins with 25,000; those that start with "eval" have a firm's rules, those with "sim" are practice. */
it.each<{ name: string; accounts: Record<string, Stint>; expected: string[]; balance: number | null }>([
  {
    name: 'adds up own accounts that are traded side by side',
    accounts: { A: ['01-06', '06-02', 500], B: ['03-03', '06-02', -2000] },
    expected: ['A', 'B'],
    balance: 48_500, // 50,000 + 500 - 2,000
  },
  {
    name: 'counts an evaluation before its first trade, and no own account',
    accounts: { A: ['01-06', '06-02'], B: [], eval: [] },
    expected: ['A', 'eval'],
    balance: 25_000,
  },
  {
    name: 'counts an account for a week after its last trade',
    accounts: { A: ['01-06', '06-13'], B: ['01-06', '06-06'], C: ['01-06', '06-05'] },
    expected: ['A', 'B'],
    balance: 50_000,
  },
  {
    name: 'goes on to an account that began later than the last trade of another',
    accounts: { A: ['01-06', '06-02'], B: ['01-06', '06-03'], eval: ['06-03', '06-04'] },
    expected: ['B', 'eval'],
    balance: 25_000,
  },
  {
    name: 'leaves out an own account that was given up',
    accounts: { A: ['01-06', '06-04', -22_501], B: ['01-06', '06-04', -22_500], eval: ['06-02', '06-04'] },
    expected: ['B', 'eval'],
    balance: 2500,
  },
  {
    name: 'goes by what firms lend where no own money is at stake, payouts taken out',
    accounts: { A: ['01-06', '06-04', -24_850], eval: ['06-02', '06-04', 100], 'eval next': [] },
    expected: ['eval', 'eval next'],
    balance: 24_700, // 25,000 + 100 - 400
  },
  {
    name: 'goes by the last of an own account without another',
    accounts: { A: ['01-06', '06-02', -24_850], B: ['01-06', '04-01'] },
    expected: ['A'],
    balance: 150,
  },
  {
    name: 'goes by the start once nothing is left',
    accounts: { A: ['01-06', '06-02', -25_000] },
    expected: ['A'],
    balance: 25_000,
  },
  {
    name: 'counts an own account without a starting balance, whatever it lost',
    accounts: { unknown: ['01-06', '06-02', -100], eval: ['01-06', '04-01'] },
    expected: ['unknown'],
    balance: null,
  },
  {
    name: 'leaves practice out, its days too',
    accounts: { A: ['01-06', '06-02'], sim: ['06-10', '06-20'] },
    expected: ['A'],
    balance: 25_000,
  },
  {
    name: 'goes by practice without anything else',
    accounts: { sim: ['06-10', '06-20', -1000], 'sim 2': [] },
    expected: ['sim'],
    balance: 24_000,
  },
])('$name', ({ accounts, expected, balance }) => {
  const stints = Object.entries(accounts);
  // An empty stint gives no trades, so its account counts as never traded: a firm's account then
  // stays at stake, while one of the trader's own drops out as idle.
  const trades = stints.flatMap(([account, [first, last, net = 0]]) =>
    first
      ? [
          testTrade({ account, entryTime: `2025-${first}T10:00:00` }),
          testTrade({ account, entryTime: `2025-${last}T10:00:00`, grossPnl: net }),
        ]
      : [],
  );
  const held = withTheirTrades(
    stints.map(([name]) => account(name)),
    trades,
  );
  // The limits are exact. With the latest trade on 06-13 the week reaches back to 06-06, so B
  // stays and C, last traded on 06-05, goes. A loss of 22,501 leaves 2,499, under a tenth of
  // 25,000, so that account is given up; one with 2,500 left is kept.
  expect(atStake(held).map(({ name }) => name)).toEqual(expected);
  // Own money goes before what firms lend, and two firm accounts aren't added up: "eval" with
  // "eval next" gives 24,700, not 49,700. Null comes only where no account at stake has a starting
  // balance to go by.
  expect(balanceAtStake(held)).toBe(balance);
});

function account(name: string) {
  // A firm's account is simulated here too, yet isn't practice: atStake leaves out a simulated
  // account only when it has no rules.
  const isFirm = name.startsWith('eval');
  // The zeros in trades and balance don't matter to the results, which come from the joined
  // trades.
  return {
    name,
    displayName: name,
    initialBalance: name === 'unknown' ? 0 : 25_000,
    // Many firms' accounts are simulated.
    isSim: isFirm || name.startsWith('sim'),
    trades: 0,
    balance: 0,
    prop: isFirm ? testRules({ payouts: [{ date: '2025-06-04', amount: 400 }] }) : null,
  };
}
