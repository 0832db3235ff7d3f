/*
 * Checks the step that `nextStep` proposes, with and without a step before it.
 */
import { expect, it } from 'vitest';
import { nextStep } from './scalingSteps';

// The second row shows that the last step counts before the limit: 7 + 1 = 8, not 6 + 1. The third
// has neither, so it counts from 1 and gives 2.
it.each([
  { last: undefined, startContracts: 6, next: { profit: 1000, contracts: 7 } },
  { last: { profit: 1000, contracts: 7 }, startContracts: 6, next: { profit: 2000, contracts: 8 } },
  { last: undefined, startContracts: null, next: { profit: 1000, contracts: 2 } },
])('follows $last and a limit of $startContracts', ({ last, startContracts, next }) =>
  expect(nextStep(last, startContracts)).toEqual(next),
);
