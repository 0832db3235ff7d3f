import type { SaveResult } from '../../shared/trades/trade';
import type { Journal } from '../store/database';

/** The live trades of the batch just saved, by the import time that they share: those added last have the highest ids. */
export function importedIds(journal: Journal, { added, importedAt }: SaveResult): number[] {
  return journal
    .prepare<[number, string], number>(
      `SELECT id FROM trades
      WHERE id > (SELECT max(id) FROM trades) - ? AND imported_at = ? AND deleted_at IS NULL ORDER BY id`,
    )
    .pluck()
    .all(added, importedAt);
}
