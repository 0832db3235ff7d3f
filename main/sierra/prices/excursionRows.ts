import { isDeepStrictEqual } from 'node:util';
import type { Direction, TradeExit } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { platformZone } from '../../store/platformZone';
import { readExits } from '../../store/trades/tradeExits';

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
  /** The zone on whose clock its times are: one of the study keeps its own when the PC travels. */
  zone: string;
};

/** The live trades among the ids, as they are measured. */
export function excursionRows(journal: Journal, ids: readonly number[]): ExcursionRow[] {
  const find = journal.prepare<[string, number], Omit<ExcursionRow, 'exits'> & { exits: string }>(
    `SELECT id, symbol, contract, direction, entry_time AS entryTime, quantity, entry_price AS entryPrice,
      exits_json AS exits, gross_pnl AS grossPnl, exit_price AS exitPrice,
      COALESCE(stop_override, imported_stop, copied_stop) AS stopPrice, COALESCE(time_zone, ?) AS zone
    FROM trades WHERE id = ? AND deleted_at IS NULL`,
  );
  const zone = platformZone(journal);
  return ids.flatMap((id) => {
    const row = find.get(zone, id);
    return row ? { ...row, exits: readExits(row.exits) ?? [] } : [];
  });
}

/** Leaves out the trades that were edited or deleted since their rows were read. */
export function unchangedTrades<Entry extends { row: ExcursionRow }>(journal: Journal, entries: Entry[]): Entry[] {
  const ids = entries.map(({ row }) => row.id);
  const current = new Map(excursionRows(journal, ids).map((row) => [row.id, row]));
  return entries.filter(({ row }) => isDeepStrictEqual(current.get(row.id), row));
}

/** The live trades among the ids, in the order given; without ids all of them, by entry time. */
export function liveTradeIds(journal: Journal, ids?: readonly number[]): number[] {
  if (ids === undefined) {
    return journal
      .prepare<[], number>('SELECT id FROM trades WHERE deleted_at IS NULL ORDER BY entry_time')
      .pluck()
      .all();
  }
  const findLive = journal
    .prepare<[number], number>('SELECT id FROM trades WHERE id = ? AND deleted_at IS NULL')
    .pluck();
  return ids.filter((id) => findLive.get(id) !== undefined);
}
