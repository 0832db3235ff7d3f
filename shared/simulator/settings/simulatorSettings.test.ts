/*
 * Follows the simulator's settings from a stored record or a plan to the parameters of a replay,
 * with the choice of groups on the way. Most cases change a few fields of DEFAULTS, so an expected
 * object spread from it also shows that the other fields are right. Settings hold a percentage
 * where plans hold a share, and the two conversions have to cancel out exactly.
 */
import { describe, expect, it } from 'vitest';
import { NO_PLAN } from '../../edge/plan/tradingPlan';
import { roundShare } from '../../edge/sizing';
import { toggleGroup } from './groupChoice';
import { settingsOfPlan } from './settingsOfPlan';
import { DEFAULTS, isSettings, shareOf, simParamsOf, upgradeSettings } from './simulatorSettings';

describe('stored simulator settings', () => {
  it.each([
    { name: 'a typed risk', fixedRisk: 350, riskAmount: 350 },
    { name: 'no risk that was stored unasked', fixedRisk: 200, riskAmount: null },
  ])('keeps $name from before groups could be skipped', ({ fixedRisk, riskAmount }) => {
    // riskAmount has to go too: upgradeSettings spreads the record last, so a null left here would
    // override the amount taken from fixedRisk.
    const { skip, dayUnit, partial, riskAmount: _, ...old } = DEFAULTS;
    expect(upgradeSettings({ ...old, fixedRisk })).toEqual({ ...DEFAULTS, riskAmount });
  });

  // Only the older fixedRisk reads 200 as unasked; a riskAmount in the record wins as it is.
  it('keeps a typed risk of $200', () =>
    expect(upgradeSettings({ ...DEFAULTS, riskAmount: 200 })).toMatchObject({ riskAmount: 200 }));

  it.each([
    { name: 'a limit of 0', change: { maxTradesPerDay: 0 } },
    { name: 'a negative limit', change: { dailyLossLimit: -200 } },
    { name: 'an unknown sizing', change: { sizing: 'double' } },
    { name: 'groups that are no list', change: { keep: { weekday: 'Monday' } } },
  ])('refuses $name', ({ change }) => expect(isSettings({ ...DEFAULTS, ...change })).toBe(false));
});

// 0.57 / 100 is 0.005699999999999999.
it.each([0.0057, roundShare(1000 / 50_000 / 8.77)])('takes over a plan at %d of the balance as it is', (riskShare) => {
  // A share of 0.0057 becomes about 0.57 percent here, and shareOf rounds the division back to the
  // same number, which toBe compares exactly.
  const { percent } = settingsOfPlan(DEFAULTS, { ...NO_PLAN, riskShare });
  expect(shareOf(percent)).toBe(riskShare);
});
it('takes a typed percentage as the share that it says', () => expect(shareOf(0.57)).toBe(0.0057));

it.each([
  { dayUnit: 'money' as const, limits: [200, 300, null, null] },
  { dayUnit: 'r' as const, limits: [null, null, 200, 300] },
])('holds a day to its limits in $dayUnit alone', ({ dayUnit, limits }) => {
  // The balance of 9000 and the usual risk of 100 don't touch the limits: these move unconverted
  // into the pair for their unit, and the other pair is null.
  const params = simParamsOf({ ...DEFAULTS, dailyLossLimit: 200, dailyProfitTarget: 300, dayUnit }, 9000, 100);
  const { dailyLossLimit, dailyProfitTarget, dailyLossLimitR, dailyProfitTargetR } = params;
  expect([dailyLossLimit, dailyProfitTarget, dailyLossLimitR, dailyProfitTargetR]).toEqual(limits);
});

describe('toggleGroup', () => {
  const skipped = { keep: { side: ['Long'] }, skip: { hour: ['08:00'] } };

  // The key is first taken out of both lists; that empties the skipped hours, and a dimension
  // without keys is dropped.
  it('moves a skipped group to those taken', () =>
    expect(toggleGroup(skipped, 'keep', 'hour', '08:00')).toEqual({
      keep: { side: ['Long'], hour: ['08:00'] },
      skip: {},
    }));

  it('clears a group that was chosen, and its dimension with the last one', () =>
    expect(toggleGroup(skipped, 'keep', 'side', 'Long')).toEqual({ keep: {}, skip: skipped.skip }));
});

describe('settingsOfPlan', () => {
  // Each field set here differs from its default, so a value that was kept can be told from one
  // that was reset.
  const current = {
    ...DEFAULTS,
    startBalance: 9000,
    riskAmount: 350,
    percent: 2,
    skip: { hour: ['08:00'] },
    ruinPercent: 5,
  };

  it('takes the plan alone, and keeps the amounts that it says nothing about', () => {
    const plan = { ...NO_PLAN, riskShare: 0.0125, dailyLossLimitR: 2, keep: { side: ['Long'] } };
    expect(settingsOfPlan(current, plan)).toEqual({
      ...DEFAULTS,
      sizing: 'percent',
      percent: 1.25,
      dailyLossLimit: 2,
      dayUnit: 'r',
      keep: { side: ['Long'] },
      riskAmount: 350,
      ruinPercent: 5,
    });
  });

  // Without a share above 0, percent stays at 2, but the skipped groups still give way to the
  // plan's.
  it('keeps the sizes as traded for a plan without a risk', () =>
    expect(settingsOfPlan(current, NO_PLAN)).toMatchObject({ sizing: 'actual', percent: 2, skip: {} }));
});
