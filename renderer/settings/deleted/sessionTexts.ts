import type { DeletedSession } from '../../../shared/trades/sessions';
import { plural } from '../../../shared/values/format';
import { longDate } from '../../journal/filter/dateLabels';

/** What a deleted session holds. */
export function contents({ notes, tagCount, screenshotCount }: DeletedSession): string {
  const parts = [
    notes.trim() !== '' && 'Notes',
    tagCount > 0 && plural(tagCount, 'item'),
    screenshotCount > 0 && plural(screenshotCount, 'screenshot'),
  ].filter(Boolean);
  return parts.join(' · ') || 'Empty';
}

/** Why sessions stayed in the bin: their days have another one by now. */
export function blockedDaysText(days: readonly string[]): string | null {
  if (days.length === 0) return null;
  const named = days.map(longDate).join(', ');
  return days.length === 1
    ? `${named} already has a session. Delete it first, then restore.`
    : `${named} already have sessions. Delete them first, then restore.`;
}
