import type { TradingPlan } from '../../edge/plan/tradingPlan';
import type { SimulatorSettings } from './simulatorSettings';

/** The settings that replay a plan and nothing else; the trader's own amounts stay as they were. */
export function settingsOfPlan(current: SimulatorSettings, plan: TradingPlan): SimulatorSettings {
  const { riskShare, maxTradesPerDay, dailyLossLimitR, dailyProfitTargetR, partial, keep, skip } = plan;
  return {
    ...current,
    startBalance: null,
    sizing: riskShare > 0 ? 'percent' : 'actual',
    percent: riskShare > 0 ? riskShare * 100 : current.percent,
    maxTradesPerDay,
    dailyLossLimit: dailyLossLimitR,
    dailyProfitTarget: dailyProfitTargetR,
    dayUnit: 'r',
    partial,
    keep,
    skip,
  };
}
