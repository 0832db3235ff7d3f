import { expect, it } from 'vitest';
import type { PropRules } from '../../../shared/prop/propRules';
import { testRules } from '../../../shared/prop/testAccount';
import { testTrade } from '../../../shared/stats/testTrade';
import { roomLeft } from './roomLeft';

const staticDrawdown: Partial<PropRules> = { drawdownMode: 'static' };

/** What each made in two equal trades, and its rules in place of a drawdown of 2,000. */
const ACCOUNTS: { name: string; net: number; rules: Partial<PropRules> | null }[] = [
  { name: 'running', net: -1500, rules: {} },
  { name: 'running, too', net: -1000, rules: {} },
  { name: 'own', net: -1500, rules: null },
  { name: 'failed', net: -2001, rules: {} },
  { name: 'passed', net: 100, rules: { profitTarget: 100 } },
  { name: 'without a drawdown', net: 300, rules: { ...staticDrawdown, drawdown: 0 } },
  { name: 'paid out', net: 500, rules: { ...staticDrawdown, payouts: [{ date: '2025-03-03', amount: 2500 }] } },
];
const trades = ACCOUNTS.flatMap(({ name, net }) => [1, 2].map(() => testTrade({ account: name, grossPnl: net / 2 })));
const accounts = ACCOUNTS.map(({ name, rules }) => ({ name, displayName: name, prop: rules && testRules(rules) }));

it.each([
  { held: ['running'], expected: 500 }, // 2,000 - 1,500
  { held: ['running', 'running, too'], expected: null },
  { held: ['own'], expected: null },
  { held: ['failed'], expected: null },
  { held: ['passed'], expected: null },
  { held: ['without a drawdown'], expected: null },
  { held: ['paid out'], expected: null },
  { held: [], expected: null },
])('finds $expected left in $held', ({ held, expected }) => {
  expect(
    roomLeft(
      accounts.filter(({ name }) => held.includes(name)),
      trades,
    ),
  ).toBe(expected);
});
