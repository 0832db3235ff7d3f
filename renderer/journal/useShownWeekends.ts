import { isBoolean, usePersistentState } from '../kit/preferences/preferences';

/** Whether calendars and heatmaps have columns for the weekend. */
export function useShownWeekends() {
  return usePersistentState('ui.calendarWeekends', false, isBoolean);
}
