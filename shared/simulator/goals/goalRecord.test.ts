/*
 * Tests how many flat weekdays fall on each traded day, and how figures and rules are written.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { flatPerTradingDay } from './goalRecord';
import { valueText, variationText } from './goalTexts';

it('counts the weekdays without trades', () => {
  // Friday and the Wednesday after it, with Monday and Tuesday between them.
  const days = ['2025-03-07', '2025-03-12', '2025-03-12'];
  // Four weekdays from Friday to Wednesday, two of them traded: (4 − 2) / 2 = 1. The second trade
  // on the Wednesday adds no day.
  expect(flatPerTradingDay(days.map((day) => testTrade({ entryTime: `${day}T10:00:00` })))).toBe(1);
});

it('writes figures and rules', () => {
  expect(valueText('maxTradingDays', Number.POSITIVE_INFINITY)).toBe('more than the period');
  expect(valueText('consistency', 62.5)).toBe('62.5%');
  expect(variationText({ risk: 50, rules: { maxTrades: 2, lossLimit: 100, profitStop: null } })).toBe(
    'Risk $50.00 a trade · at most 2 trades a day · stop the day at −$100.00 · no profit stop',
  );
});
