/*
 * Checks how contract names become keys and how keys are ranked by nearness.
 */
import { expect, it } from 'vitest';
import { contractKey, otherMonths } from './contractKey';

it.each([
  { contract: 'ESZ24', key: 'ES Z 4' },
  { contract: 'esz4', key: 'ES Z 4' },
  { contract: 'M2KZ24', key: 'M2K Z 4' },
  { contract: 'GFF25', key: 'GF F 5' },
  { contract: 'ES', key: undefined },
  { contract: 'ESZ2024', key: undefined },
])('the key of $contract is $key', ({ contract, key }) => expect(contractKey(contract)).toBe(key));

it('orders other months by distance, also across the turn of a decade', () => {
  // ES U 9 lies three months before ES Z 9 and ES H 0 three after it, so the earlier one goes
  // first. NQ isn't among the roots.
  const keys = ['ES H 0', 'ES U 9', 'NQ Z 9', 'ES Z 9', 'ES M 0', 'MES Z 9'];
  expect(otherMonths('ES Z 9', ['ES', 'MES'], keys)).toEqual(['MES Z 9', 'ES U 9', 'ES H 0', 'ES M 0']);
});
