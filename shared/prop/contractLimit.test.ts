/*
 * Checks how many contracts a balance allows, first by scaling steps and then by the safety net,
 * and how micro contracts convert to full size.
 */
import { expect, it } from 'vitest';
import { contractLimit, fullSizeContracts } from './contractLimit';
import { fundedRules, testRules } from './testAccount';

/**
 * Deliberately out of order and with two steps at 1000, so the search can't rely on sorting and
 * must let the later equal step win.
 */
const steps = [
  { profit: 1000, contracts: 4 },
  { profit: 0, contracts: 2 },
  { profit: 1000, contracts: 5 },
];

it.each([
  { name: 'in a loss, as at the start', balance: 49_900, limit: 2 },
  { name: 'at a step', balance: 50_000, limit: 2 },
  { name: 'just under the next', balance: 50_999.99, limit: 2 },
  { name: 'at equal steps, the later', balance: 51_000, limit: 5 },
  {
    name: 'in a loss, below the first step',
    balance: 49_900,
    limit: 6,
    contractScaling: [{ profit: 1000, contracts: 4 }],
  },
])('scales contracts with the profit: $name', ({ balance, limit, contractScaling = steps }) => {
  // When no step is reached, the limit falls back to maxContracts, hence 6 in the last case.
  expect(contractLimit(testRules({ maxContracts: 6, contractScaling }), balance)).toBe(limit);
});

it('reduces contracts only below a safety net, which an evaluation never has', () => {
  const reduced = { maxContracts: 6, reducedContracts: 2, lockAt: 100 };
  expect(contractLimit(testRules(reduced), 40_000)).toBe(6);
  expect(contractLimit(fundedRules(reduced), 52_099.99)).toBe(2);
  // The reduction applies strictly below the net, so a balance exactly on it has the full 6 again.
  expect(contractLimit(fundedRules(reduced), 52_100)).toBe(6);
});

// The quantity is scaled by the ratio of tick values, a tenth for MES: 5 × 0.1 = 0.5. An unknown
// root such as XYZ keeps its quantity.
it.each([
  ['ES', 3, 3],
  ['MES', 5, 0.5],
  ['SIL', 1, 0.2],
  ['M6E', 1, 0.2],
  ['MBT', 1, 0.02],
  ['XYZ', 7, 7],
])('%s × %d is %d full size', (root, quantity, fullSize) => expect(fullSizeContracts(root, quantity)).toBe(fullSize));
