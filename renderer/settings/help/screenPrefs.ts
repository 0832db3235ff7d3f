/** The page preferences that a diagnostic report includes. */
const SCREEN_PREF_KEYS = [
  'ui.display',
  'ui.report',
  'ui.resultUnit',
  'ui.rMode',
  'ui.colorMode',
  'ui.followSystemContrast',
  'ui.calendarWeekends',
  'ui.tradeDetailLayout',
  'ui.activePage',
] as const;

/** The preferences as they are stored; what is missing or unreadable is left out. */
export function screenPrefs(): Record<string, unknown> {
  const prefs: Record<string, unknown> = {};
  for (const key of SCREEN_PREF_KEYS) {
    try {
      const json = window.localStorage.getItem(key);
      if (json !== null) prefs[key] = JSON.parse(json);
    } catch {
      // One damaged preference must not keep the others out of the report.
    }
  }
  return prefs;
}
