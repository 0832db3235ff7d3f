/*
 * Checks the P&L of imported trades against their prices and quantity through detectMicro; where a
 * micro fits, it becomes the symbol and the former symbol is kept as reported_symbol.
 */
import { detectMicro } from '../../../shared/trades/contracts';
import type { Direction } from '../../../shared/trades/trade';
import type { Journal } from '../database';

type LabelledTrade = {
  id: number;
  symbol: string;
  direction: Direction;
  entryPrice: number;
  exitPrice: number;
  quantity: number;
  grossPnl: number;
};

/** Relabels micro trades that were stored under their full-size symbol; answers how many. */
export function fixMicroLabels(journal: Journal): number {
  // Leaves out trades entered by hand, edited or already relabelled, so a second run doesn't touch
  // the same trade again.
  const trades = journal
    .prepare<[], LabelledTrade>(
      `SELECT id, symbol, direction, entry_price AS entryPrice, exit_price AS exitPrice, quantity,
        gross_pnl AS grossPnl
      FROM trades WHERE platform <> 'manual' AND reported_symbol IS NULL AND original_json IS NULL`,
    )
    .all();
  const relabel = journal.prepare('UPDATE trades SET symbol = ?, reported_symbol = ? WHERE id = ?');
  let relabelled = 0;
  for (const trade of trades) {
    const micro = detectMicro(trade.symbol, trade, trade.grossPnl);
    if (micro === null) continue;
    // An ES trade that came in with 5 for a gain of one point, not 50, becomes MES with ES as its
    // reported symbol.
    relabel.run(micro, trade.symbol, trade.id);
    relabelled += 1;
  }
  return relabelled;
}
