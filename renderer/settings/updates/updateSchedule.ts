const SECOND = 1000;
const MINUTE = 60 * SECOND;
const FIRST_CHECK_MS = 10 * SECOND;
const CHECK_EVERY_MS = 60 * MINUTE;
const FOCUS_CHECK_MIN_MS = 15 * MINUTE;

/** Checks soon after the start, every hour, and when the trader comes back after a while. Answers how to stop. */
export function startUpdateSchedule(checkForUpdates: () => void): () => void {
  let lastCheck = Number.NEGATIVE_INFINITY;
  const check = (): void => {
    lastCheck = Date.now();
    checkForUpdates();
  };
  const onFocus = (): void => {
    if (Date.now() - lastCheck >= FOCUS_CHECK_MIN_MS) check();
  };

  const first = setTimeout(check, FIRST_CHECK_MS);
  const hourly = setInterval(check, CHECK_EVERY_MS);
  window.addEventListener('focus', onFocus);
  return () => {
    clearTimeout(first);
    clearInterval(hourly);
    window.removeEventListener('focus', onFocus);
  };
}
