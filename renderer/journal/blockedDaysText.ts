import { longDate } from './dateLabels';

/** Why sessions stayed in the bin: their days have another one by now. */
export function blockedDaysText(days: readonly string[]): string | null {
  if (days.length === 0) return null;
  const named = days.map(longDate).join(', ');
  return days.length === 1
    ? `${named} already has a session. Delete it first, then restore.`
    : `${named} already have sessions. Delete them first, then restore.`;
}
