import type { Journal } from '../store/database';

/** The live trades of one saved batch, by the import time that the batch shares. */
export function importedIds(journal: Journal, importedAt: string): number[] {
  return journal
    .prepare<[string], number>('SELECT id FROM trades WHERE imported_at = ? AND deleted_at IS NULL ORDER BY id')
    .pluck()
    .all(importedAt);
}
