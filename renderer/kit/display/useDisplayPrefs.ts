import { usePersistentState } from '../preferences/preferences';
import { DEFAULT_DISPLAY, isDisplayPrefs, upgradeDisplayPrefs } from './displayPrefs';

/** The stored display preferences, to change them; what only draws by them asks `useDisplay`. */
export function useDisplayPrefs() {
  return usePersistentState('ui.display', DEFAULT_DISPLAY, isDisplayPrefs, upgradeDisplayPrefs);
}
