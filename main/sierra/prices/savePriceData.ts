import type { Journal } from '../../store/database';
import { inTransaction } from '../../store/transaction';
import { type ExcursionRow, unchangedTrades } from './excursionRows';
import type { PriceData } from './priceDataFor';
import { savePnlPaths } from './savedPnlPath';

/** A trade as it was when its prices were read, and what they told; `checked` is when the reading began. */
export type MeasuredTrade = { row: ExcursionRow; data: PriceData; checked: Date };

/**
 * Stores the figures of a batch, because each commit waits for the disk. Trades that were edited or deleted meanwhile
 * don't take theirs; their ids are answered.
 */
export function savePriceData(journal: Journal, measured: MeasuredTrade[]): number[] {
  if (measured.length === 0) return [];
  const setFigures = journal.prepare(`UPDATE trades SET price_mfe = @mfe, price_mae = @mae, price_file = @file,
      post_best = @bestPrice, post_ticks = @ticks, post_dollars = @dollars, post_seconds = @secondsToBest,
      post_end = @end, post_until = @untilText, post_checked = @checkedText
    WHERE id = @id`);
  return inTransaction(journal, () => {
    const trades = unchangedTrades(journal, measured);
    for (const { row, data, checked } of trades) {
      const { excursion, postExit } = data;
      const times = { untilText: new Date(postExit.until).toISOString(), checkedText: checked.toISOString() };
      setFigures.run({ ...excursion, ...postExit, ...times, id: row.id });
    }
    // Until its tracking has ended, a trade's path still grows.
    const finished = trades.filter(({ data }) => data.postExit.end !== 'open');
    savePnlPaths(
      journal,
      finished.map(({ row, data }) => ({ row, path: data.path })),
    );
    return measured.filter((trade) => !trades.includes(trade)).map(({ row }) => row.id);
  });
}
