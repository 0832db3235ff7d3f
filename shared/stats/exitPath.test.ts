/*
 * Checks how `exitPath` shares out a gross result, with two exits of equal quantity or none. The
 * path opens with a point at 0, so it is one longer than the exits.
 */
import { expect, it } from 'vitest';
import { exitPath } from './exitPath';
import { testTrade } from './testTrade';

it.each([
  { name: 'one exit won, one lost', entryPrice: 100, exits: [103, 99], grossPnl: 20, expected: [0, 30, 20] }, // 20 × 3/2, 20 × -1/2
  // The gains are 0.1 and -0.1, whose sum is not quite 0 in floating point.
  { name: 'gains that cancel out', entryPrice: 1.1, exits: [1.2, 1.0], grossPnl: 5, expected: [0, 2.5, 5] },
  { name: 'exits at the entry price', entryPrice: 100, exits: [100, 100], grossPnl: -3, expected: [0, -1.5, -3] },
  { name: 'no exits', entryPrice: 100, exits: [], grossPnl: 7, expected: [0] },
])('spreads the result over $name', ({ entryPrice, exits, grossPnl, expected }) => {
  // Equal quantities make the fallback easy to follow: when the gains cancel out, each exit takes
  // half.
  const fills = exits.map((price) => ({ quantity: 1, price, time: '2025-03-03T10:05:00' }));
  const path = exitPath(testTrade({ entryPrice, quantity: 2, exits: fills, grossPnl }));
  expect(path.map(({ pnl }) => pnl)).toEqual(expected);
});
