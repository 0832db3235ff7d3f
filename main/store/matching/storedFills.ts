import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import { batchSpan, type FillColumns, type ImportedFill, type StoredFill } from './sameTrade';

/** The source file of trades that the companion study reported. */
export const STUDY_SOURCE = 'Sierra Chart study';

/** Whether a row of the trades came by another journal's export. */
const IS_EXPORTED = "(source_file LIKE '%.json')";

/** Whether it came by a Trades list, and not by the study or another journal's export. */
export const IS_LISTED = `(source_file <> '${STUDY_SOURCE}' AND NOT ${IS_EXPORTED})`;

export type StoredTradeFill = StoredFill & {
  id: number;
  tradeKey: string;
  fromStudy: boolean;
  deleted: boolean;
  exitPrice: number;
  exitTime: string;
  commission: number;
  importedStop: number | null;
  /** The trader has corrected it by hand. */
  isEdited: boolean;
};

type FillRow = FillColumns &
  Pick<StoredTradeFill, 'id' | 'tradeKey' | 'exitPrice' | 'exitTime' | 'commission' | 'importedStop'> & {
    sourceFile: string;
    isListed: number;
    isExported: number;
    deleted: number;
    originalJson: string | null;
  };

/**
 * The imported trades that a batch might repeat by another route: those entered in the same span of time, or carrying
 * the id of one of its fills. One corrected by hand is given both as it is and as it came in.
 */
export function readStoredFills(
  journal: Journal,
  batch: readonly ImportedFill[],
  fromStudy: boolean,
): StoredTradeFill[] {
  const { from, to, sourceIds } = batchSpan(batch);
  const rows = journal
    .prepare<[number, string, string, string], FillRow>(
      `SELECT id, trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        entry_time AS entryTime, source_id AS sourceId, source_file AS sourceFile, ${IS_LISTED} AS isListed,
        ${IS_EXPORTED} AS isExported, deleted_at IS NOT NULL AS deleted, original_json AS originalJson,
        exit_price AS exitPrice, exit_time AS exitTime, gross_pnl AS grossPnl, commission,
        imported_stop AS importedStop
      FROM trades
      WHERE platform <> 'manual' AND (? OR NOT ${IS_LISTED}) AND id IN (
        SELECT id FROM trades WHERE entry_time BETWEEN ? AND ?
        UNION ALL SELECT id FROM trades WHERE original_json IS NOT NULL
        UNION ALL SELECT id FROM trades WHERE source_id IN (SELECT value FROM json_each(?)))`,
    )
    .all(fromStudy ? 1 : 0, from, to, sourceIds);
  return rows.flatMap((row) => {
    const stored = {
      ...row,
      deleted: row.deleted === 1,
      fromStudy: row.sourceFile === STUDY_SOURCE,
      isListed: row.isListed === 1,
      isExported: row.isExported === 1,
      isEdited: row.originalJson !== null,
    };
    const imported = importedFields(row.originalJson);
    return imported ? [stored, { ...stored, ...imported }] : [stored];
  });
}
