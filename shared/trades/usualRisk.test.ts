import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { leastRisk, usualRisk } from './usualRisk';

it.each([
  { risks: [100, null, 300], usual: 200 },
  { risks: [0, 0, 100], usual: 100 },
  { risks: [0, 0], usual: 0 },
  { risks: [null], usual: null },
])('a trader with risks of $risks usually risks $usual', ({ risks, usual }) => {
  expect(usualRisk(risks.map((riskOverride) => testTrade({ riskOverride })))).toBe(usual);
});

it.each([
  { name: 'a tenth of a contract that has a micro', symbol: 'ES', quantity: 2, least: 15 }, // 300 / 2 / 10
  { name: 'a micro', symbol: 'MES', quantity: 2, least: 150 },
  { name: 'a contract without a micro', symbol: 'ZN', quantity: 3, least: 100 },
])('can risk no less than $name', ({ symbol, quantity, least }) => {
  expect(leastRisk([testTrade({ symbol, quantity, riskOverride: 300 }), testTrade({ riskOverride: null })])).toBe(
    least,
  );
});
