import { expect, it } from 'vitest';
import { testRules } from '../prop/testAccount';
import { testTrade } from '../stats/testTrade';
import { heldAccounts, lowestHeld, startHeld } from './heldAccounts';

/** Account, first and last day of 2025, what it made; each begins with 25,000. */
type Stint = [name: string, first: string, last: string, net?: number];

it.each<{ name: string; stints: Stint[]; start: number; lowest: number }>([
  {
    name: 'adds up accounts traded at the same time',
    stints: [
      ['A', '01-06', '06-02', 500],
      ['B', '03-03', '06-02', -2000],
    ],
    start: 50_000,
    lowest: 48_500, // 50,000 + 500 - 2,000
  },
  {
    name: 'takes one that begins on the last day of another in its place',
    stints: [
      ['A', '01-06', '06-02', 9000],
      ['B', '06-02', '06-20', -5000],
    ],
    start: 25_000,
    lowest: 20_000,
  },
  {
    name: 'leaves out what is left in an account that is no longer traded',
    stints: [
      ['A', '01-06', '12-01', -3000],
      ['B', '03-03', '10-31', 100],
    ],
    start: 50_000,
    lowest: 22_000,
  },
  {
    name: 'goes by the start once nothing is left',
    stints: [['A', '01-06', '06-02', -25_000]],
    start: 25_000,
    lowest: 25_000,
  },
])('$name', ({ stints, start, lowest }) => {
  const trades = stints.flatMap(([account, first, last, net = 0]) => [
    testTrade({ account, entryTime: `2025-${first}T10:00:00` }),
    testTrade({ account, entryTime: `2025-${last}T10:00:00`, grossPnl: net }),
  ]);
  const held = heldAccounts(
    stints.map(([name]) => account(name)),
    trades,
    trades,
  );
  expect([startHeld(held), lowestHeld(held)]).toEqual([start, lowest]);
});

it('knows the accounts of a few trades by all their trades, payouts taken out', () => {
  const [shown, ...others] = [
    testTrade({ account: 'A', grossPnl: 100 }),
    testTrade({ account: 'A', grossPnl: -700 }),
    testTrade({ account: 'B', grossPnl: -900 }),
  ];
  const prop = testRules({ payouts: [{ date: '2025-03-05', amount: 400 }] });
  const held = heldAccounts([{ ...account('A'), prop }, account('B')], [shown], [shown, ...others]);
  expect([startHeld(held), lowestHeld(held)]).toEqual([25_000, 24_000]); // 25,000 + 100 - 700 - 400
});

it.each([
  { until: '06-02', lowest: 10_000 },
  { until: '04-01', lowest: 50_000 }, // of the evaluation and the simulated account
])('counts own money alone while it is traded: until $until', ({ until, lowest }) => {
  const accounts = [
    { ...account('own'), initialBalance: 10_000 },
    { ...account('evaluation'), prop: testRules() },
    { ...account('simulated'), isSim: true },
  ];
  const trades = accounts.flatMap(({ name }) => [
    testTrade({ account: name, entryTime: '2025-03-03T10:00:00' }),
    testTrade({ account: name, entryTime: `2025-${name === 'own' ? until : '06-02'}T10:00:00` }),
  ]);
  const held = heldAccounts(accounts, trades, trades);
  expect([startHeld(held), lowestHeld(held)]).toEqual([60_000, lowest]); // 10,000 + 25,000 + 25,000
});

function account(name: string) {
  return { name, displayName: name, initialBalance: 25_000, isSim: false, trades: 0, balance: 0, prop: null };
}
