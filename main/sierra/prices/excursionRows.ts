import { isDeepStrictEqual } from 'node:util';
import type { Direction, TradeExit } from '../../../shared/trade';
import type { Journal } from '../../store/database';

/** What of a trade decides its figures from price files. */
export type ExcursionRow = {
  id: number;
  symbol: string;
  contract: string;
  direction: Direction;
  entryTime: string;
  quantity: number;
  entryPrice: number;
  exits: TradeExit[];
  grossPnl: number;
  exitPrice: number;
  stopPrice: number | null;
};

/** The trade as it is measured; undefined when it is not live. */
export function excursionRow(journal: Journal, id: number): ExcursionRow | undefined {
  const row = journal
    .prepare<[number], Omit<ExcursionRow, 'exits'> & { exits: string }>(
      `SELECT id, symbol, contract, direction, entry_time AS entryTime, quantity, entry_price AS entryPrice,
        exits_json AS exits, gross_pnl AS grossPnl, exit_price AS exitPrice,
        COALESCE(stop_override, imported_stop, copied_stop) AS stopPrice
      FROM trades WHERE id = ? AND deleted_at IS NULL`,
    )
    .get(id);
  return row && { ...row, exits: JSON.parse(row.exits) };
}

/** False once the trade was edited or deleted: what was worked out from the row is no longer its own. */
export function isUnchanged(journal: Journal, row: ExcursionRow): boolean {
  return isDeepStrictEqual(excursionRow(journal, row.id), row);
}

/** The live trades among the ids, in the order given; without ids all of them, by entry time. */
export function liveTradeIds(journal: Journal, ids?: readonly number[]): number[] {
  const live = journal
    .prepare<[], number>('SELECT id FROM trades WHERE deleted_at IS NULL ORDER BY entry_time')
    .pluck()
    .all();
  if (ids === undefined) return live;
  const isLive = new Set(live);
  return ids.filter((id) => isLive.has(id));
}
