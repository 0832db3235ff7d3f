import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { flatPerTradingDay, leastRisk, usualRisk } from './goalRecord';
import { valueText, variationText } from './goalTexts';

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

it('counts the weekdays without trades', () => {
  // Friday and the Wednesday after it, with Monday and Tuesday between them.
  const days = ['2025-03-07', '2025-03-12', '2025-03-12'];
  expect(flatPerTradingDay(days.map((day) => testTrade({ entryTime: `${day}T10:00:00` })))).toBe(1);
});

it('writes figures and rules', () => {
  expect(valueText('maxTradingDays', Number.POSITIVE_INFINITY)).toBe('more than the period');
  expect(valueText('consistency', 62.5)).toBe('62.5%');
  expect(variationText({ risk: 50, rules: { maxTrades: 2, lossLimit: 100, profitStop: null } })).toBe(
    'Risk $50.00 a trade · at most 2 trades a day · stop the day at −$100.00 · no profit stop',
  );
});
