import type { ExcursionSource } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';

/** Which MFE and MAE the trade shows; null follows the setting. */
export function setExcursionChoice(journal: Journal, tradeId: number, choice: ExcursionSource | null): void {
  journal.prepare('UPDATE trades SET excursion_choice = ? WHERE id = ?').run(choice, tradeId);
}

/** True once no later price can change the trade's post-exit figures. */
export function postExitFinished(journal: Journal, tradeId: number): boolean {
  const end = journal.prepare<[number], string | null>('SELECT post_end FROM trades WHERE id = ?').pluck().get(tradeId);
  return typeof end === 'string' && end !== 'open';
}

/** Live trades without figures from price files that were closed after a moment on the platform's clock. */
export function unmeasuredSince(journal: Journal, exitTime: string): number[] {
  return journal
    .prepare<[string], number>(
      'SELECT id FROM trades WHERE deleted_at IS NULL AND price_mfe IS NULL AND exit_time >= ? ORDER BY entry_time',
    )
    .pluck()
    .all(exitTime);
}

/**
 * The trades that were measured while their time after the exit was still running, and whose time is over now: for
 * half a minute already, because the price files are written some seconds late.
 */
export function postExitDue(journal: Journal, now = new Date()): number[] {
  return journal
    .prepare<[string], number>(
      `SELECT id FROM trades
      WHERE deleted_at IS NULL AND post_end = 'open'
        AND post_until <= ? AND post_checked < strftime('%Y-%m-%dT%H:%M:%fZ', post_until, '+30 seconds')`,
    )
    .pluck()
    .all(new Date(now.getTime() - 30_000).toISOString());
}
