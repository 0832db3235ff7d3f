import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import type { PostExit } from './excursions';
import { exitNearPeak } from './exitNearPeak';

const after = (ticks: number): PostExit => ({
  bestPrice: 0,
  ticks,
  dollars: 0,
  secondsToBest: 60,
  end: 'cap',
  until: 0,
});

// Long from 5000, out in equal parts at these ticks above it, one after the other.
it.each([
  { name: '2 of 22 ticks left', exits: [20], left: 2, near: true },
  { name: '1.5 of 6.5 ticks left', exits: [5], left: 1.5, near: false },
  { name: 'a tick or less left, which is always near', exits: [-10], left: 0.5, near: true },
  { name: 'the rest stopped out after a partial', exits: [40, -16], left: 0, near: null },
  // The average exit is at 20, so that price came to 24 again: 20 more than the last exit.
  { name: 'the rest left long before the peak', exits: [36, 4], left: 4, near: false },
  // From the average exit at 20 to 41: 1 more than the last exit.
  { name: 'the rest left at the peak', exits: [0, 40], left: 21, near: true },
  // 14 / 3 + 1 / 3 is 5, a tick above the last exit.
  { name: 'an average exit between two ticks', exits: [5, 5, 4], left: 0.333333, near: true },
])('$name: $near', ({ exits: ticks, left, near }) => {
  const exits = ticks.map((tick, minute) => ({
    quantity: 1,
    price: 5000 + tick / 4,
    time: `2025-03-03T10:0${minute}:00`,
  }));
  const exitPrice = exits.reduce((sum, { price }) => sum + price, 0) / exits.length;
  // A list of trades may name the last exit first.
  for (const order of [exits, exits.toReversed()]) {
    const trade = testTrade({ stopPrice: 4996, entryPrice: 5000, exitPrice, exits: order });
    expect(exitNearPeak(trade, after(left))).toBe(near);
  }
});
