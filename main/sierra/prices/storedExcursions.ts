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

/** What tells whether price files may say more of a trade than is stored. */
export type UnfinishedTrade = {
  id: number;
  contract: string;
  entryTime: string;
  exitTime: string;
  /** The zone on whose clock these are. */
  zone: string;
  /** The price file that its figures came from. */
  file: string | null;
  /** When its prices were last read; null as long as no file of its month held its time. */
  checked: string | null;
  /** The end of its tracking, where the prices didn't reach it. */
  openUntil: string | null;
};

/**
 * The live trades entered after a moment on the platform's clock that have no figures yet, or figures that may not be
 * the last: from the middle of their tracking, or from a file that isn't named after their contract.
 */
export function unfinishedTrades(journal: Journal, entryTime: string, platformZone: string): UnfinishedTrade[] {
  return journal
    .prepare<[string, string], UnfinishedTrade>(
      `SELECT id, contract, entry_time AS entryTime, exit_time AS exitTime, COALESCE(time_zone, ?) AS zone,
        price_file AS file, post_checked AS checked, CASE post_end WHEN 'open' THEN post_until END AS openUntil
      FROM trades
      WHERE +deleted_at IS NULL AND entry_time >= ?
        AND (post_checked IS NULL OR post_end = 'open' OR instr(price_file, contract) = 0)`,
    )
    .all(platformZone, entryTime);
}

/**
 * The live trades that still have the figures of another time zone or stop: the program ended before they had new ones, or
 * they were in the bin.
 */
export function outdatedTrades(journal: Journal): number[] {
  return journal
    .prepare<[], number>(
      'SELECT id FROM trades WHERE +deleted_at IS NULL AND post_checked IS NULL AND price_file IS NOT NULL',
    )
    .pluck()
    .all();
}
