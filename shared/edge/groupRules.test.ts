/*
 * Checks which trades the group rules leave out, the reason given for each, and the trade from
 * which the rules can first be told. Three trades and five dimensions serve all cases;
 * combinations aren't listed among the dimensions but found by their "combo:" ids.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import type { Dimension } from './dimension';
import { type GroupRules, groupRuleReasons, groupRuleTest, keptSince } from './groupRules';
import { valueDimensions } from './valueDimensions';

/**
 * A note such as "Breakout+Fade" gives a trade two keys, as a list of tags would. Session has a
 * key for CL only and isn't marked as noted by the trader, which the last case of keptSince needs.
 */
const DIMENSIONS: Dimension[] = [
  { id: 'side', title: 'Side', keysOf: ({ direction }) => [direction === 'long' ? 'Long' : 'Short'] },
  { id: 'tag:7', title: 'Setups', keysOf: ({ note }) => note.split('+') },
  { id: 'symbol', title: 'Symbol', keysOf: ({ symbol }) => [symbol] },
  { id: 'session', title: 'Session time', keysOf: ({ symbol }) => (symbol === 'CL' ? ['Asia'] : []) },
];
const delta = (value: number) => ({ values: [{ name: 'Delta', value }] });
const trades = [
  testTrade({ id: 1, note: 'Breakout+Fade', ...delta(-6) }),
  testTrade({ id: 2, note: 'constructor', direction: 'short', ...delta(2.5) }),
  testTrade({ id: 3, note: 'Fade', direction: 'short', symbol: 'CL', ...delta(-5) }),
];
// The ranges are made from the trades' own values, so this has to follow both lists.
DIMENSIONS.push(...valueDimensions(trades, ['Delta']));

it.each<{ name: string; keep?: GroupRules; skip?: GroupRules; left: [id: number, reason: string][] }>([
  {
    name: 'keep what has one of the keys in every dimension',
    keep: { side: ['Short'], 'tag:7': ['Fade', 'Breakout'] },
    left: [
      [1, 'Not in: Side'],
      [2, 'Not in: Setups'],
    ],
  },
  {
    name: 'name the key that they avoid',
    skip: { 'tag:7': ['Fade', 'Breakout'] },
    left: [
      [1, 'Avoided: Setups Breakout'],
      [3, 'Avoided: Setups Fade'],
    ],
  },
  { name: 'avoid combinations', skip: { 'combo:side+tag:7': ['Long · Fade'] }, left: [[1, 'Avoided: Long · Fade']] },
  {
    name: 'keep what has one of several combinations of a dimension',
    keep: { 'combo:side+tag:7': ['Long · Fade'], 'combo:tag:7+symbol': ['Fade · CL'] },
    left: [[2, 'Not in: Side · Setups or Setups · Symbol']],
  },
  {
    name: 'take combinations as alternatives also where they share no dimension',
    keep: { 'combo:side+tag:7': ['Long · Fade'], 'combo:symbol+value:delta': ['CL · -5–-2.5'] },
    left: [[2, 'Not in: Side · Setups or Symbol · Delta']],
  },
  {
    // Short in CL, or long in ES.
    name: 'keep a combination beside what its dimensions ask for together',
    keep: { side: ['Short'], symbol: ['CL'], 'combo:side+symbol': ['Long · ES'] },
    left: [[2, 'Not in: Symbol or Side · Symbol']],
  },
  {
    name: 'find values between the bounds that they name, whatever ranges the trades have today',
    keep: { 'value:delta': ['-10–2.5'] },
    skip: { 'value:delta': ['2–5', '-7.5–-5'] },
    left: [
      [1, 'Avoided: Delta -7.5–-5'],
      [2, 'Not in: Delta'],
    ],
  },
  {
    name: 'find a value that stands for itself, and what the range up to the next one meant',
    keep: { 'value:delta': ['-6', '2–3'] },
    left: [[3, 'Not in: Delta']],
  },
  {
    name: 'give the first reason',
    keep: { side: ['Long'] },
    skip: { 'tag:7': ['Fade'] },
    left: [
      [1, 'Avoided: Setups Fade'],
      [2, 'Not in: Side'],
      [3, 'Not in: Side'],
    ],
  },
  {
    name: 'pass over empty lists and what is gone',
    keep: { side: [], 'tag:9': ['A'] },
    skip: { hour: ['x'] },
    left: [],
  },
])('group rules $name', ({ keep = {}, skip = {}, left }) => {
  // Reasons come in the order of the trades, not of the rules, and so does each expected list.
  const reasons = groupRuleReasons(trades, DIMENSIONS, keep, skip);
  expect([...reasons].map(([{ id }, reason]) => [id, reason])).toEqual(left);
  // The test and the reasons work separately from the same rules: a trade must pass the one
  // exactly when it has no entry in the other.
  expect(trades.filter(groupRuleTest(DIMENSIONS, keep, skip))).toEqual(trades.filter((trade) => !reasons.has(trade)));
});

it.each<{ name: string; keep: GroupRules; since: { id: number; title: string } | null }>([
  { name: 'the first trade with a value', keep: { 'value:delta': ['2–5'] }, since: { id: 1, title: 'Delta' } },
  {
    name: 'the later one of two lists',
    keep: { side: ['Short'], 'value:delta': ['2–5'] },
    since: { id: 1, title: 'Delta' },
  },
  { name: 'no trade where all can be told', keep: { session: ['Asia'] }, since: null },
])('begins at $name', ({ keep, since }) => {
  // This trade is older than the others and has no Delta. It makes a rule on Delta begin later
  // than the journal does; were it missing, trade 1 would be the first of all and the answer null.
  const before = testTrade({ id: 9, entryTime: '2025-03-01T10:00:00' });
  // Reversed, so that the first trade has to be found by its entry and not by its place in the
  // list. Side and session aren't noted by the trader, so they count as told from trade 9 on; with
  // Side and Delta together, the later start at trade 1 wins.
  const found = keptSince([...trades, before].reverse(), DIMENSIONS, keep);
  expect(found && { id: found.trade.id, title: found.title }).toEqual(since);
});
