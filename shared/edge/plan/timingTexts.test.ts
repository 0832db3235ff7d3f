/*
 * Pins the wording and the figures of the notes on trade frequency, day limits, partial exits and
 * the chance of reaching the risk limit. Small hand-made tables stand in for simulated ones, so
 * each number in an expected sentence can be traced to a row. The last test goes further and feeds
 * results and runs through the sizing before it asks for the chance.
 */
import { expect, it } from 'vitest';
import { formatCurrency } from '../../values/format';
import { sizingSuggestion } from '../sizing';
import { inPresentSize } from './inPresentSize';
import { DEFAULT_PREFS } from './insightsPrefs';
import { riskLimit } from './riskLimit';
import { dayRuleNote, frequencyNote, limitChance, partialNote, partialsTried } from './timingTexts';

const dayRow = (limit: number | null, total: number, stoppedDays = 1) => ({ limit, total, trades: 9, stoppedDays });
const stopRow = (limit: number, total: number) => ({ limit, total, trades: 9, perDay: 0 });

// The last row stands for taking every trade. Its total, 120, is what the best row is compared
// with, and its count of trades, 2 in the third case, is what falls short of the 3 needed.
it.each([
  { rows: [stopRow(1, 300), stopRow(2, 120)], end: ' Stopping after 1 would have made $300.00 instead of $120.00.' },
  { rows: [stopRow(1, 300)], end: ' Taking every trade paid best.' },
  { rows: [{ ...stopRow(1, 300), trades: 2 }], end: ' Needs at least 3 trades.' },
])('notes how often to trade: "$end"', ({ rows, end }) => {
  expect(frequencyNote({ rows, best: rows[0] ?? null }, 3, formatCurrency)).toBe(
    `Your total had you stopped after the first 1, 2, 3 … trades each day.${end}`,
  );
});

it.each([
  {
    kind: 'loss' as const,
    best: dayRow(1.5, 11.7),
    averageRisk: 200,
    end: 'down this much. Stopping at −1.5R (about -$300) paid best: +11.7R instead of +5R, ended early on 1 day.',
  },
  {
    kind: 'profit' as const,
    best: dayRow(2, 6, 3),
    averageRisk: null,
    end: 'up this much. Stopping at +2R paid best: +6R instead of +5R, ended early on 3 days.',
  },
  {
    kind: 'loss' as const,
    best: dayRow(null, 5),
    averageRisk: 200,
    end: 'down this much. No limit would have paid more than trading on.',
  },
])('notes a day rule: "$end"', ({ kind, best, averageRisk, end }) => {
  // The first row has no limit, and its total gives the "+5R" of trading on. The money in brackets
  // is the limit times the average risk, −1.5 × 200 = −300, and drops out when that risk is null.
  expect(dayRuleNote(kind, { rows: [dayRow(null, 5), best], best }, averageRisk)).toBe(
    `Your total in R had you stopped for the day once its trades were ${end}`,
  );
});

it('notes partial exits', () => {
  const table = { none: 5, rows: [{ atR: 1.25, total: 7, taken: 4 }], trades: 12 };
  const early = { share: 2 / 3, missed: -1 };
  // The gain is 7 − 5 = 2. A share of 0.5 is less than the 2/3 taken off early anyway, hence "the
  // rest as you did"; a negative `missed` turns into "1R less".
  expect([partialNote(0.5, table, null), partialNote(0.5, table, early)]).toEqual([
    '1.25R paid best: +7R over 12 trades, +2R more than as you traded (+5R).',
    '1.25R, and the rest as you did, paid best: +7R over 12 trades, +2R more than as you traded (+5R). Taking nothing off early would have made 1R less.',
  ]);
  // A tie isn't enough: the level makes 7, just as the trades did without it.
  expect(partialNote(0.5, { ...table, none: 7 }, null)).toBe(
    'No level that was reached paid more than as you traded (+7R over 12 trades).',
  );
  const source = "From each trade's best open profit (MFE); a 1-lot can't be split, so it stays whole.";
  expect(partialsTried([0.25, 0.5], { share: 0.5, atR: 1.25, total: 7, none: 5 })).toBe(
    `Tried 25%, 50%: best is 50% off at 1.25R (+2R). ${source}`,
  );
});

const LIMIT = riskLimit(DEFAULT_PREFS, 50_000);

it.each([
  { results: [9, 9, 9, -1], limit: LIMIT, risk: 'the suggested risk', chance: 0 },
  { results: [-1, -1], limit: LIMIT, risk: 'your usual $747 a trade', chance: 0.75 }, // 10% of 50,000 is 6.7 times 747
  { results: [-1, -1], limit: inPresentSize(LIMIT, 747), risk: 'your present size', chance: 0.75 },
  { results: [-1, -1], limit: riskLimit(DEFAULT_PREFS, null), risk: 'the suggested risk', chance: 0 },
])('tells the chance of reaching the limit at $risk', ({ results, limit, risk, chance }) => {
  // With losing results nothing is suggested, so the chance is that of the usual risk: of the
  // falls 6, 7, 8 and 9, three lie beyond 6.7, which gives 0.75. An unknown balance can't turn 747
  // into a share, so that case stays with the suggested risk.
  const runs = { horizon: 100, falls: Float64Array.of(9, 9, 9, 9), asTraded: Float64Array.of(6, 7, 8, 9) };
  const sizing = sizingSuggestion(results, runs, limit.share);
  expect(sizing && limitChance(sizing, limit, 747)).toEqual({ risk, chance });
});
