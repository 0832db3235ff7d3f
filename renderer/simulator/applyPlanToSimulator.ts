import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import { settingsOfPlan } from '../../shared/simulator/settings/settingsOfPlan';
import { DEFAULTS, isSettings, SETTINGS_KEY, upgradeSettings } from '../../shared/simulator/settings/simulatorSettings';
import { readPersistentState, writePersistentState } from '../kit/preferences/preferences';

/** The simulator opens on the plan. */
export function applyPlanToSimulator(plan: TradingPlan): void {
  const current = readPersistentState(SETTINGS_KEY, DEFAULTS, isSettings, upgradeSettings);
  writePersistentState(SETTINGS_KEY, settingsOfPlan(current, plan));
}
