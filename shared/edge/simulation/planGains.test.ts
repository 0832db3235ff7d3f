/*
 * Checks which candidate `pickPlan` prefers to the run as traded, by gains first, then net per
 * drawdown, then net.
 */
import { expect, it } from 'vitest';
import { pickPlan } from './planGains';

const asTraded = { net: 100, maxDrawdown: 50 };

// As traded the ratio is 100 / 50 = 2. Matching a figure is no gain, so [100, 50] isn't picked.
it.each([
  {
    name: 'beats the run on most',
    runs: [
      [300, 60],
      [110, 40],
    ],
    picked: 1,
  },
  {
    name: 'makes more for each dollar of drawdown',
    runs: [
      [120, 40],
      [110, 20],
    ],
    picked: 1,
  },
  {
    name: 'made more, of two without a drawdown',
    runs: [
      [120, 0],
      [150, 0],
      [150, 0],
    ],
    picked: 1,
  },
  {
    name: 'beats it on anything at all',
    runs: [
      [100, 50],
      [90, 60],
    ],
    picked: undefined,
  },
])('picks the plan that $name', ({ runs, picked }) => {
  const candidates = runs.map(([net = 0, maxDrawdown = 0], id) => ({ id, result: { net, maxDrawdown } }));
  expect(pickPlan(asTraded, candidates)?.id).toBe(picked);
});
