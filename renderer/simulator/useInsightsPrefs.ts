import { DEFAULT_PREFS, INSIGHTS_KEY, isPrefs, upgradePrefs } from '../../shared/edge/plan/insightsPrefs';
import { usePersistentState } from '../kit/preferences/preferences';

/** What the trader set on the Insights page; the simulator shares the combinations in it. */
export function useInsightsPrefs() {
  return usePersistentState(INSIGHTS_KEY, DEFAULT_PREFS, isPrefs, upgradePrefs);
}
