/*
 * Compares each line of the rules report as a whole text, from a plan that takes up everything to
 * trades without a risk. FOUND holds findings in which the rules paid, NOTHING takes that away,
 * and the cases override what they are about. Rules and findings are passed separately, so a case
 * can pair rules that paid with a plan that left them out. Sizing and limit come from the real
 * functions, and a change in those shows up in the texts too.
 */
import { expect, it } from 'vitest';
import { formatCurrency } from '../../values/format';
import { sizingSuggestion } from '../sizing';
import { DEFAULT_PREFS } from './insightsPrefs';
import { riskLimit } from './riskLimit';
import { type Findings, rulesReport } from './rulesReport';
import { NO_RULES } from './tradingPlan';

/**
 * A limit of null is the run without a day rule. It has to be the first row, because dayLine
 * measures the gain against rows[0].
 */
const dayRow = (limit: number | null, total: number) => ({ limit, total, trades: 9, stoppedDays: 1 });
/**
 * Here the last row is the one to measure against: frequencyLine takes it for taking every trade.
 */
const stopRow = (limit: number, total: number) => ({ limit, total, trades: 9, perDay: 0 });
/**
 * 41 falls, of which two are of 9. At a risk of 1.25% the limit of 10% is reached at 8, so 7.99
 * stays just inside and 2 of 41 go past: the 4.9% in the texts.
 */
const falls = Float64Array.from([...Array(39).fill(7.99), 9, 9]);
const runs = { horizon: 100, falls, asTraded: falls };

/**
 * The gains in the texts are differences of these totals: 300 - 120 = 180 for trades a day, 11.71
 * - 5 = 6.71 for the loss limit, 6 - 5 = 1 for the profit stop and 7 - 5 = 2 for partials. Only
 * the loss limit is among the offers, so when left out it "didn't make the plan better", while the
 * others "may be chance".
 */
const FOUND: Findings = {
  sizing: sizingSuggestion([9, -1, 9, -1], runs, 0.1),
  measured: 4,
  minTrades: 3,
  limit: riskLimit(DEFAULT_PREFS, 50_000),
  averageRisk: 200,
  leastRisk: null,
  frequency: { rows: [stopRow(1, 300), stopRow(2, 120)], best: stopRow(1, 300) },
  lossRules: { rows: [dayRow(null, 5), dayRow(1.5, 11.71)], best: dayRow(1.5, 11.71) },
  profitRules: { rows: [dayRow(null, 5), dayRow(2, 6)], best: dayRow(2, 6) },
  partial: { share: 0.5, atR: 1.25, total: 7, none: 5 },
  earlyExits: null,
  offers: { ...NO_RULES, dailyLossLimitR: 1.5 },
  hasPlan: true,
  format: formatCurrency,
};
/**
 * The only row is also the best one, so no limit beats taking every trade. With 0 measured, the
 * rules in R count as not tested, but trades a day still get an answer, as they need no risk.
 */
const NOTHING: Findings = {
  ...FOUND,
  sizing: null,
  measured: 0,
  averageRisk: null,
  frequency: { rows: [stopRow(1, 120)], best: stopRow(1, 120) },
  lossRules: { rows: [], best: null },
  profitRules: { rows: [dayRow(null, 5)], best: dayRow(null, 5) },
  partial: null,
};

// Money follows the plan's risk where it has one: 1.5 x $625 is 937.50, written as -$937 because
// halves round upward. With a riskShare of 0 it goes by the usual risk, 1.5 x $200 = $300.
// Measured against minTrades decides what is tested: 4 of 3 is enough, 9 of 10 isn't. Without
// sizing, the risk line asks for trades with a risk even when enough were measured.
it.each([
  {
    name: 'a plan that takes up everything',
    rules: {
      riskShare: 0.0125,
      maxTradesPerDay: 1,
      dailyLossLimitR: 1.5,
      dailyProfitTargetR: 2,
      partial: { share: 0.5, atR: 1.25 },
    },
    findings: FOUND,
    lines: [
      '1.25% of the balance ($625 of $50,000.00) | Why: a 4.9% chance of falling 10% of the balance from a high in the next 100 trades; you risked about $200.00 a trade.',
      'At most 1 | Why: stopping after 1 made $180.00 more than taking every trade.',
      "Stop for the day at −1.5R | about -$937 at the plan's risk | Why: stopping at −1.5R made +6.71R more than no limit.",
      "Stop for the day at +2R | about $1,250 at the plan's risk | Why: stopping at +2R made +1R more than trading on.",
      "Take 50% off at +1.25R | Why: 50% off at +1.25R made +2R more than as you traded. Levels that fewer than 3 trades reached don't count.",
    ],
  },
  {
    name: 'a plan at own sizes that stops for the day',
    rules: { ...NO_RULES, dailyLossLimitR: 1.5 },
    findings: { ...NOTHING, measured: 4, averageRisk: 200, lossRules: FOUND.lossRules },
    lines: [
      'Needs trades with a risk',
      'No limit found yet | Why: taking every trade paid best.',
      'Stop for the day at −1.5R | about -$300 at your usual risk | Why: stopping at −1.5R made +6.71R more than no limit.',
      'None found yet | Why: no profit stop would have paid more than trading on.',
      "As you traded | Why: taking some off early wouldn't have paid more.",
    ],
  },
  {
    name: 'no plan, though rules paid by themselves',
    rules: NO_RULES,
    findings: { ...FOUND, earlyExits: { share: 0.5, missed: 1.5 }, hasPlan: false },
    lines: [
      'At most $625 a trade (1.25% of $50,000.00) | Why: a 4.9% chance of falling 10% of the balance from a high in the next 100 trades; you risked about $200.00 a trade.',
      'Not in this plan | Why: stopping after 1 made $180.00 more than taking every trade, but that may be chance.',
      "Not in this plan | Why: stopping at −1.5R made +6.71R more than no limit, but it didn't make the plan better.",
      'Not in this plan | Why: stopping at +2R made +1R more than trading on, but that may be chance.',
      'As you traded | Why: 50% off at +1.25R, and nothing before, made +2R more than as you traded, but that may be chance. Taking nothing off early would have made +1.5R more.',
    ],
  },
  {
    name: 'trades without a risk',
    rules: NO_RULES,
    findings: NOTHING,
    lines: [
      'Needs trades with a risk',
      'No limit found yet | Why: taking every trade paid best.',
      'Not tested | Needs trades with a risk.',
      'Not tested | Needs trades with a risk.',
      'Not tested | Needs trades with a risk.',
    ],
  },
  {
    name: 'too few trades with a risk',
    rules: NO_RULES,
    findings: { ...NOTHING, measured: 9, minTrades: 10 },
    lines: [
      'Needs at least 10 trades with a risk',
      'Not tested | Needs at least 10 trades.',
      'Not tested | Needs at least 10 trades with a risk.',
      'Not tested | Needs at least 10 trades with a risk.',
      'Not tested | Needs at least 10 trades with a risk.',
    ],
  },
  {
    name: 'rules that paid nothing',
    rules: NO_RULES,
    findings: { ...NOTHING, measured: 4 },
    lines: [
      'Needs trades with a risk',
      'No limit found yet | Why: taking every trade paid best.',
      'None found yet | Why: no loss limit would have paid more than trading on.',
      'None found yet | Why: no profit stop would have paid more than trading on.',
      "As you traded | Why: taking some off early wouldn't have paid more.",
    ],
  },
])('explains the rules of $name', ({ rules, findings, lines }) => {
  // Parts that are undefined drop out, so a line with a value alone has no bar. The term isn't
  // compared; the order of the lines tells which rule each belongs to.
  const written = rulesReport(rules, findings).map(({ value, money, why }) =>
    [value, money, why].filter((text) => text !== undefined).join(' | '),
  );
  expect(written).toEqual(lines);
});

it('names an account without room in place of a risk', () => {
  // A room of 0 is below the typed 5,000, so the limit goes by the account. FOUND is needed for
  // its sizing: riskLine looks for a suggestion before it looks at the room, and without one would
  // ask for trades instead.
  const limit = riskLimit(DEFAULT_PREFS, 50_000, { displayName: 'EOD-1', room: 0, isNew: false });
  expect(rulesReport(NO_RULES, { ...FOUND, limit })[0]?.value).toBe('EOD-1 has no room left');
});
