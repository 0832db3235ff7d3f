/*
 * Splits the note of each Sierra Chart trade that has one into its order texts and writes the stop
 * found there to imported_stop, a column that must exist before the statements are prepared.
 */
import { stopFromOrderText } from '../../../shared/trades/stopFromOrderText';
import type { Direction } from '../../../shared/trades/trade';
import type { Journal } from '../database';

type OrderedTrade = { id: number; direction: Direction; entry_price: number; note: string };

/** Reads the stops of trades that were imported before the journal kept them. */
export function backfillImportedStops(journal: Journal): void {
  const trades = journal
    .prepare<[], OrderedTrade>(
      `SELECT id, direction, entry_price, note FROM trades WHERE platform = 'sierra-chart' AND note <> ''`,
    )
    .all();
  const setStop = journal.prepare('UPDATE trades SET imported_stop = ? WHERE id = ?');
  for (const trade of trades) {
    const stop = stopFromOrderText(trade.note.split('; '), trade.direction, trade.entry_price);
    // Without a stop the row keeps its NULL, by which fillFirstCopiedStops later picks the trades
    // that may take another account's stop.
    if (stop !== null) setStop.run(stop, trade.id);
  }
}
