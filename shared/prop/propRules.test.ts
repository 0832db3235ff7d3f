import { expect, it } from 'vitest';
import { readPropRules } from './propRules';

/** As rules were stored before payouts, fees and scaling had fields of their own. */
const OLDER = {
  firm: 'Firm',
  phase: 'funded',
  drawdownMode: 'eod',
  size: 50_000,
  drawdown: 2000,
  lockAt: 100,
  profitTarget: null,
  dailyLossLimit: null,
  maxContracts: 10,
  reducedContracts: null,
  consistencyPct: 30,
  minTradingDays: null,
  minPayout: null,
  startDate: '2024-01-02',
};

it.each([
  {
    name: 'the last payout of older rules',
    stored: { lastPayoutDate: '2024-05-03', withdrawn: 1200 },
    expected: { payouts: [{ date: '2024-05-03', amount: 1200 }], evaluationFee: 0, dailyLossBreaches: false },
  },
  { name: 'no payout', stored: { lastPayoutDate: '2024-05-03', withdrawn: 0 }, expected: { payouts: [] } },
  {
    name: 'newer payouts before the older fields',
    stored: { lastPayoutDate: '2024-05-03', withdrawn: 1200, payouts: [], evaluationFee: 49 },
    expected: { payouts: [], evaluationFee: 49 },
  },
])('reads $name', ({ stored, expected }) => {
  const rules = readPropRules({ ...OLDER, ...stored });
  expect(rules).toMatchObject({ ...OLDER, ...expected });
  expect(rules).not.toHaveProperty('withdrawn');
});

it('reads nothing from rules that are out of bounds', () => {
  expect(readPropRules({ ...OLDER, payoutCaps: Array(51).fill(500) })).toBeUndefined();
  expect(readPropRules({ ...OLDER, profitSplitPct: 101 })).toBeUndefined();
  expect(readPropRules([OLDER])).toBeUndefined();
});
