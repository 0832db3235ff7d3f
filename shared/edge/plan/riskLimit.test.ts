/*
 * Checks how a drawdown limit is worded and which share of the balance it comes to, with a known
 * balance and without one. It also covers an account whose room takes the place of the typed
 * limit, and the switch between percent and dollars. The figures rest on the default preferences,
 * so other defaults would change them.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PREFS } from './insightsPrefs';
import { inDrawdownUnit, inMoney, riskLimit } from './riskLimit';

const DOLLARS = { ...DEFAULT_PREFS, drawdownUnit: 'dollars' as const };

// Without a known balance, a limit in percent names no money at all, while one in dollars is
// measured against the default of 50,000. There $60,000 would be 120%, which is held at 99%, and a
// risk of 1.25% is $625.
it.each([
  {
    name: 'in percent',
    prefs: DEFAULT_PREFS,
    start: 25_000,
    texts: ['10% of the balance', '1.25%', '1.25% of the balance ($313 of $25,000.00)'], // 312.50
    most: '$313 a trade (1.25% of $25,000.00)',
  },
  {
    name: 'in percent of an unknown balance',
    prefs: DEFAULT_PREFS,
    start: null,
    texts: ['10% of the balance', '1.25%', '1.25% of the balance'],
    most: '1.25% of the balance',
  },
  {
    name: 'in dollars',
    prefs: DOLLARS,
    start: 25_000,
    texts: ['$2,000.00 (8.0% of $25,000.00)', '$313', '$313 a trade (1.25% of $25,000.00)'],
    most: '$313 a trade (1.25% of $25,000.00)',
  },
  {
    name: 'in more dollars than there are',
    prefs: { ...DOLLARS, drawdownDollars: 60_000 },
    start: null,
    texts: ['$60,000.00 (99.0% of $50,000.00)', '$625', '$625 a trade (1.25% of $50,000.00 (default balance))'],
    most: '$625 a trade (1.25% of $50,000.00 (default balance))',
  },
])('writes risks $name', ({ prefs, start, texts, most }) => {
  const limit = riskLimit(prefs, start);
  expect([limit.text, limit.riskText(0.0125), limit.riskOfTrade(0.0125)]).toEqual(texts);
  expect(limit.moneyOfTrade(0.0125)).toBe(most);
});

// 10% of 50,000 is 5,000, so a room of 1,000 takes over. A typed 500 is already below that room
// and stays: 500 / 50,000 = 0.01. With an unknown balance a limit in percent counts as endless, so
// even a room of 6,000 takes over, as 6,000 / 50,000 = 0.12.
it.each([
  { name: 'less', room: 1000, prefs: DEFAULT_PREFS, start: 50_000, share: 0.02 }, // 1,000 of 50,000
  { name: 'more', room: 1000, prefs: { ...DOLLARS, drawdownDollars: 500 }, start: 50_000, share: 0.01 },
  {
    name: 'less than a share of an unknown balance may be',
    room: 6000,
    prefs: DEFAULT_PREFS,
    start: null,
    share: 0.12,
  },
])('goes by an account that can lose $name', ({ room, prefs, start, share }) => {
  expect(riskLimit(prefs, start, { displayName: 'EOD-1', room, isNew: false }).share).toBe(share);
});

// All go by 50,000, since the balance is null: 10% is 5,000, and 2,000 is 0.04. 60,000 would be
// 1.2 and is held at 0.5. An unchanged unit returns the preferences as they are, so 777 isn't
// rounded to a step of 50.
it.each([
  { from: DEFAULT_PREFS, unit: 'dollars' as const, expected: { drawdownDollars: 5000 } },
  { from: DOLLARS, unit: 'percent' as const, expected: { drawdownLimit: 0.04 } },
  { from: { ...DOLLARS, drawdownDollars: 60_000 }, unit: 'percent' as const, expected: { drawdownLimit: 0.5 } },
  { from: { ...DOLLARS, drawdownDollars: 777 }, unit: 'dollars' as const, expected: { drawdownDollars: 777 } },
])('turns the limit into $unit', ({ from, unit, expected }) => {
  expect(inDrawdownUnit(from, unit, riskLimit(from, null))).toEqual({ ...from, ...expected, drawdownUnit: unit });
});

it('writes R in money', () => {
  expect(inMoney(-1.5, 201)).toBe('about -$301'); // -301.50, halves upward
});
