import { afterEach, expect, it } from 'vitest';
import { inPresentSize } from '../../../shared/edge/plan/inPresentSize';
import { DEFAULT_PREFS } from '../../../shared/edge/plan/insightsPrefs';
import { dailyLimit, riskLimit } from '../../../shared/edge/plan/riskLimit';
import { sizingRuns } from '../../../shared/edge/sizing';
import { testTrade } from '../../../shared/stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../../shared/trades/risk';
import { atOnce } from '../../../shared/values/inParts';
import { sizingQuestion, strictestSizing } from './sizing';

const TRADES = Array.from({ length: 20 }, (_, id) =>
  testTrade({ id, riskOverride: 100, grossPnl: id % 2 ? 400 : -100 }),
);

it.each([
  { worstDay: 3.99, limit: '$4,000.00', risk: 200 }, // 4,000 / 20 is less than 1,000 / 4
  { worstDay: 7.99, limit: '$1,000.00', risk: 125 }, // 1,000 / 8
])('suggests the risk that both limits of an account bear: $limit', ({ worstDay, limit, risk }) => {
  const runsOf = (fall: number) => ({ horizon: 100, falls: Float64Array.of(fall), asTraded: Float64Array.of(fall) });
  const runs = { falls: runsOf(19.99), days: runsOf(worstDay) };
  const limits = [
    riskLimit(DEFAULT_PREFS, 50_000, { displayName: 'EOD-1', room: 4000, isNew: false }),
    dailyLimit({ displayName: 'EOD-1', room: 1000 }, 50_000),
  ];
  const strictest = strictestSizing(atOnce(sizingQuestion(TRADES, 100, 10)), runs, limits, 0.95);
  expect(strictest.limit.text).toBe(limit);
  expect((strictest.sizing.sizing?.suggested ?? 0) * 50_000).toBeCloseTo(risk);
});

afterEach(() => setRiskSettings(null));

it.each([
  { wins: 400, part: 5.09 }, // held by a fall of 982 in 5,000
  { wins: 142, part: 2.77 }, // half-Kelly of 122.6 won and 119.4 lost: 50,000 x (0.5 - 0.5 x 119.4 / 122.6) / 2 / 119.4
])('suggests the same part of the present size whatever the default risk: $part', ({ wins, part }) => {
  const trades = Array.from({ length: 40 }, (_, id) => testTrade({ id, grossPnl: id % 2 ? wins : -100 }));
  for (const defaultRisk of [10, 131, 5000]) {
    setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk });
    const asked = atOnce(sizingQuestion([...trades], 20, 10));
    const limit = inPresentSize(riskLimit(DEFAULT_PREFS, 50_000), defaultRisk);
    const runs = sizingRuns(asked.question?.results ?? [], 20);
    const { sizing } = strictestSizing(asked, { falls: runs, days: runs }, [limit], 0.95).sizing;
    expect(((sizing?.suggested ?? 0) * 50_000) / defaultRisk).toBeCloseTo(part);
  }
});
