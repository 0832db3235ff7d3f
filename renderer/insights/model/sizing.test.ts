import { expect, it } from 'vitest';
import { DEFAULT_PREFS } from '../../../shared/edge/plan/insightsPrefs';
import { dailyLimit, riskLimit } from '../../../shared/edge/plan/riskLimit';
import { testTrade } from '../../../shared/stats/testTrade';
import { atOnce } from '../../../shared/values/inParts';
import { sizingQuestion, strictestSizing } from './sizing';

const TRADES = Array.from({ length: 20 }, (_, id) =>
  testTrade({ id, riskOverride: 100, grossPnl: id % 2 ? 400 : -100 }),
);

it.each([
  { worstDay: 3.99, limit: '$4,000.00', risk: 200 }, // 4,000 / 20 is less than 1,000 / 4
  { worstDay: 7.99, limit: '$1,000.00', risk: 125 }, // 1,000 / 8
])('suggests the risk that both limits of an account bear: $limit', ({ worstDay, limit, risk }) => {
  const runs = { horizon: 100, falls: Float64Array.of(19.99), worstDays: Float64Array.of(worstDay) };
  const limits = [
    riskLimit(DEFAULT_PREFS, 50_000, { displayName: 'EOD-1', room: 4000, isNew: false }),
    dailyLimit({ displayName: 'EOD-1', room: 1000 }, 50_000),
  ];
  const strictest = strictestSizing(atOnce(sizingQuestion(TRADES, 100, 10)), runs, limits, 0.95);
  expect(strictest.limit.text).toBe(limit);
  expect((strictest.sizing.sizing?.suggested ?? 0) * 50_000).toBeCloseTo(risk);
});
