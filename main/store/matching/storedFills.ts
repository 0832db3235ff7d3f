import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import { batchSpan, type FillColumns, type ImportedFill, type Route, type StoredFill } from './sameTrade';

/** The source file of trades that the companion study reported. */
export const STUDY_SOURCE = 'Sierra Chart study';

/** By which route a row of the trades came in. */
export const ROUTE = `CASE WHEN source_file = '${STUDY_SOURCE}' THEN 'study' WHEN source_file LIKE '%.json' THEN 'export'
  ELSE 'list' END`;

export function routeOf(sourceFile: string): Route {
  if (sourceFile === STUDY_SOURCE) return 'study';
  return /\.json$/i.test(sourceFile) ? 'export' : 'list';
}

export type StoredTradeFill = StoredFill & {
  id: number;
  tradeKey: string;
  deleted: boolean;
  exitPrice: number;
  exitTime: string;
  commission: number;
  importedStop: number | null;
  /** The trader has corrected it by hand. */
  isEdited: boolean;
};

type FillRow = FillColumns &
  Pick<StoredTradeFill, 'id' | 'tradeKey' | 'exitPrice' | 'exitTime' | 'commission' | 'importedStop' | 'route'> & {
    deleted: number;
    originalJson: string | null;
  };

/**
 * The imported trades that a batch might repeat, although it hasn't their keys: those entered in the same span of time, or
 * carrying the id of one of its fills. A list has the keys of those that a list brought, unless their times were written
 * with other digits, or corrected by hand.
 */
export function readStoredFills(journal: Journal, batch: readonly ImportedFill[], route: Route): StoredTradeFill[] {
  const { from, to, sourceIds } = batchSpan(batch);
  const knownLength = route === 'study' ? 0 : (batch[0]?.entryTime.length ?? 0);
  const ids = journal
    .prepare<[string, string, number, string], number>(
      `SELECT id FROM trades
      WHERE entry_time BETWEEN ? AND ? AND (length(entry_time) <> ? OR ${ROUTE} <> 'list')
      UNION SELECT id FROM trades WHERE original_json IS NOT NULL
      UNION SELECT id FROM trades WHERE source_id IN (SELECT value FROM json_each(?))`,
    )
    .pluck()
    .all(from, to, knownLength, sourceIds);
  return readFills(journal, ids);
}

/** The imported ones of these trades; one that was corrected by hand is given both as it is and as it came in. */
export function readFills(journal: Journal, ids: readonly number[]): StoredTradeFill[] {
  const rows = journal
    .prepare<[string], FillRow>(
      `SELECT id, trade_key AS tradeKey, account, symbol, direction, quantity, entry_price AS entryPrice,
        entry_time AS entryTime, source_id AS sourceId, ${ROUTE} AS route, deleted_at IS NOT NULL AS deleted,
        original_json AS originalJson, exit_price AS exitPrice, exit_time AS exitTime, gross_pnl AS grossPnl,
        commission, imported_stop AS importedStop
      FROM trades WHERE platform <> 'manual' AND id IN (SELECT value FROM json_each(?))`,
    )
    .all(JSON.stringify(ids));
  return rows.flatMap((row) => {
    const stored = { ...row, deleted: row.deleted === 1, isEdited: row.originalJson !== null };
    const imported = importedFields(row.originalJson);
    return imported ? [stored, { ...stored, ...imported }] : [stored];
  });
}
