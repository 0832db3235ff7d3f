import type { Journal } from '../database';
import { importedFields } from '../trades/importedFields';
import type { Incoming, KnownTrade, Route } from './comparedTrades';
import { minutesAround } from './entryWindow';
import { contractIn, withoutNumber } from './tradeKey';

/** The source file of trades that the companion study reported. */
export const STUDY_SOURCE = 'Sierra Chart study';

/** Asked every second: the "+" has SQLite look among the trades with an id alone. */
export function hasStudyTrades(journal: Journal): boolean {
  const found = journal
    .prepare('SELECT 1 FROM trades WHERE source_id IS NOT NULL AND source_file = ? AND +deleted_at IS NULL LIMIT 1')
    .get(STUDY_SOURCE);
  return found !== undefined;
}

/** By which route a row of the trades came in. */
export const ROUTE = `CASE WHEN source_file = '${STUDY_SOURCE}' THEN 'study' WHEN source_file LIKE '%.json' THEN 'export'
  ELSE 'list' END`;

export function routeOf(sourceFile: string): Route {
  if (sourceFile === STUDY_SOURCE) return 'study';
  return /\.json$/i.test(sourceFile) ? 'export' : 'list';
}

/** The trades that have the key of one of a batch, with any number. */
export function tradesWithKeys(journal: Journal, batch: readonly Incoming[]): KnownTrade[] {
  // As texts, "$" follows "#" and comes before all by which a longer key goes on.
  return readTrades(
    journal,
    "trade_key >= value AND trade_key < value || '$'",
    batch.map(({ key }) => key),
  );
}

/** The trades that were entered around the same minutes as one of a batch, or have its id of the study. */
export function tradesAround(journal: Journal, batch: readonly Incoming[]): KnownTrade[] {
  const minutes = new Set(batch.flatMap(({ trade }) => minutesAround(trade.entryTime)));
  const sourceIds = batch.flatMap(({ trade }) => trade.sourceId || []);
  return [
    ...readTrades(journal, "entry_time >= value AND entry_time < value || '~'", [...minutes]),
    ...readTrades(journal, 'source_id = value', sourceIds),
  ];
}

type TradeRow = Omit<KnownTrade, 'key' | 'contract' | 'deleted' | 'isEdited'> & {
  contract: string | null;
  deleted: number;
  originalJson: string | null;
};

const ORIGINAL_MINUTE = `CASE WHEN json_valid(original_json) THEN substr(original_json ->> '$.entryTime', 1, 16) END`;

/** One that was corrected by hand is given as it came in, maybe at another time, and as it is now, without its key. */
function readTrades(journal: Journal, condition: string, values: readonly string[]): KnownTrade[] {
  if (values.length === 0) return [];
  const rows = journal
    .prepare<{ values: string }, TradeRow>(
      `SELECT id, trade_key AS tradeKey, account, symbol, contract, direction, quantity, entry_price AS entryPrice,
        exit_price AS exitPrice, entry_time AS entryTime, exit_time AS exitTime, gross_pnl AS grossPnl,
        source_id AS sourceId, ${ROUTE} AS route, deleted_at IS NOT NULL AS deleted, commission,
        imported_stop AS importedStop, max_open_profit AS maxOpenProfit, max_open_loss AS maxOpenLoss,
        original_json AS originalJson
      FROM trades WHERE trade_key NOT GLOB 'manual:*' AND id IN (
        SELECT stored.id FROM json_each(@values) CROSS JOIN trades AS stored ON ${condition}
        UNION ALL SELECT id FROM trades WHERE original_json IS NOT NULL AND ${ORIGINAL_MINUTE} IN
          (SELECT value FROM json_each(@values)))
      UNION ALL
      SELECT -rowid, trade_key, account, symbol, NULL, direction, quantity, entry_price, exit_price, entry_time, NULL, gross_pnl,
        source_id, CASE WHEN NOT from_study THEN 'list' WHEN time_zone IS NULL THEN 'export' ELSE 'study' END, 1, 0, NULL,
        0, 0, NULL
      FROM removed_trades WHERE rowid IN (
        SELECT stored.rowid FROM json_each(@values) CROSS JOIN removed_trades AS stored ON ${condition})`,
    )
    .all({ values: JSON.stringify(values) });
  return rows.flatMap((row) => {
    const isEdited = row.originalJson !== null;
    const contract = row.contract ?? contractIn(row.tradeKey, row.account);
    const stored = { ...row, contract, key: withoutNumber(row.tradeKey), deleted: row.deleted === 1, isEdited };
    return isEdited
      ? [
          { ...stored, ...importedFields(row.originalJson) },
          { ...stored, key: null },
        ]
      : stored;
  });
}
