/*
 * Builds a one-line summary of a deleted session from its notes and counts.
 */
import type { DeletedSession } from '../../../shared/trades/sessions';
import { plural } from '../../../shared/values/format';

/** What a deleted session holds. */
export function contents({ notes, tagCount, screenshotCount }: DeletedSession): string {
  // Parts that don't apply are false and get filtered out; notes of nothing but spaces count as
  // none.
  const parts = [
    notes.trim() !== '' && 'Notes',
    tagCount > 0 && plural(tagCount, 'item'),
    screenshotCount > 0 && plural(screenshotCount, 'screenshot'),
  ].filter(Boolean);
  // With no parts the join gives an empty string, which is falsy.
  return parts.join(' · ') || 'Empty';
}
