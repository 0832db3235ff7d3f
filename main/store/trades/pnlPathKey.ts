import type { TradeExit } from '../../../shared/trades/trade';
import type { Journal } from '../database';

/** What a trade's P&L path hangs on. */
export type PathOwner = {
  entryTime: string;
  entryPrice: number;
  quantity: number;
  exits: TradeExit[];
  stopPrice: number | null;
};

/** A stored path fits its trade as long as it carries this text, so the text must come out the same for ever. */
export function pnlPathKey(owner: PathOwner): string {
  return `${pnlPathKeyStart(owner)}${owner.stopPrice}]`;
}

type Filled = Omit<PathOwner, 'stopPrice'>;

/** The text up to the stop, on which only the path after the exit hangs. */
export function pnlPathKeyStart({ entryTime, entryPrice, quantity, exits }: Filled): string {
  return `${JSON.stringify([entryTime, entryPrice, quantity, exits]).slice(0, -1)},`;
}

/** Gives a trade's path to a trade of other times, be it the same one, with the stop that the path was drawn for. */
export function pnlPathMover(journal: Journal): (from: Filled & { id: number }, to: Filled & { id: number }) => void {
  const move = journal.prepare(`UPDATE OR REPLACE trade_pnl_paths
    SET trade_id = @newId, trade_key = @newStart || substr(trade_key, length(@start) + 1)
    WHERE trade_id = @id AND substr(trade_key, 1, length(@start)) = @start`);
  return (from, to) =>
    move.run({ id: from.id, start: pnlPathKeyStart(from), newId: to.id, newStart: pnlPathKeyStart(to) });
}
