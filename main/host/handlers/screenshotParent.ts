/*
 * Turns the owner of a screenshot that the page names, a trade or a day, into the record that the
 * store attaches pictures to, and throws when the owner is malformed or unknown.
 */
import { isScreenshotOwner } from '../../../shared/trades/screenshots';
import { isSessionDay } from '../../../shared/trades/sessions';
import type { Journal } from '../../store/database';
import { type ScreenshotParent, tradeExists } from '../../store/screenshots';
import { activeSessionId, ensureSession } from '../../store/sessionRecords';

/**
 * The store's owner for the one that the page names. A day without a record has none, unless its record may be made.
 */
export function screenshotParent(journal: Journal, owner: unknown, create: true): ScreenshotParent;
export function screenshotParent(journal: Journal, owner: unknown, create?: boolean): ScreenshotParent | undefined;
export function screenshotParent(journal: Journal, owner: unknown, create = false): ScreenshotParent | undefined {
  if (!isScreenshotOwner(owner)) throw new Error('Invalid screenshot owner');
  if ('tradeId' in owner) {
    if (!tradeExists(journal, owner.tradeId)) throw new Error('Unknown trade');
    return { tradeId: owner.tradeId };
  }
  // Checked before any record is made, so a day such as 2024-02-30 leaves nothing behind.
  if (!isSessionDay(owner.sessionDay)) throw new Error('Invalid date');
  // Just looking at a day must not make a record for it, so without `create` the answer may be
  // undefined.
  const sessionId = create ? ensureSession(journal, owner.sessionDay) : activeSessionId(journal, owner.sessionDay);
  return sessionId === undefined ? undefined : { sessionId };
}
