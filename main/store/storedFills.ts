import type { Direction } from '../../shared/trade';
import type { Journal } from './database';
import { importedFields } from './importedFields';
import type { StoredFill } from './sameTrade';

/** The source file of trades that the companion study reported. */
export const STUDY_SOURCE = 'Sierra Chart study';

export type StoredTradeFill = StoredFill & { id: number; deleted: boolean };

type FillRow = {
  id: number;
  account: string;
  symbol: string;
  direction: Direction;
  quantity: number;
  entryPrice: number;
  entryTime: string;
  sourceId: string | null;
  sourceFile: string;
  deleted: number;
  originalJson: string | null;
};

/** The imported trades of the journal; one corrected by hand stands there as it is and as it came in. */
export function readStoredFills(journal: Journal): StoredTradeFill[] {
  const rows = journal
    .prepare<[], FillRow>(
      `SELECT id, account, symbol, direction, quantity, entry_price AS entryPrice, entry_time AS entryTime,
        source_id AS sourceId, source_file AS sourceFile, deleted_at IS NOT NULL AS deleted,
        original_json AS originalJson
      FROM trades WHERE platform <> 'manual'`,
    )
    .all();
  return rows.flatMap((row) => {
    const stored = { ...row, deleted: row.deleted === 1, fromStudy: row.sourceFile === STUDY_SOURCE };
    const imported = importedFields(row.originalJson);
    return imported ? [stored, { ...stored, ...imported }] : [stored];
  });
}
