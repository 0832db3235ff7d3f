import type { FoundPnlPath } from '../../../shared/trades/excursions';
import type { Journal } from '../../store/database';
import { inTransaction } from '../../store/transaction';
import { type ExcursionRow, unchangedTrades } from './excursionRows';
import type { PriceData } from './priceDataFor';
import { savePnlPaths } from './savedPnlPath';

/**
 * A trade as it was when its prices were read, and what they told: null when they never will tell anything. `checked` is
 * when the reading began.
 */
export type MeasuredTrade = { row: ExcursionRow; data: PriceData | null; checked: Date };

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
  const setChecked = journal.prepare('UPDATE trades SET post_checked = ? WHERE id = ? AND post_checked IS NULL');
  const dropPath = journal.prepare(`DELETE FROM trade_pnl_paths
    WHERE trade_id = ? AND EXISTS (SELECT 1 FROM trades WHERE id = trade_id AND post_checked IS NULL)`);
  return inTransaction(journal, () => {
    const trades = unchangedTrades(journal, measured);
    const paths: { row: ExcursionRow; path: FoundPnlPath }[] = [];
    for (const { row, data, checked } of trades) {
      const checkedText = checked.toISOString();
      if (!data) {
        setChecked.run(checkedText, row.id);
        continue;
      }
      const { excursion, postExit, path } = data;
      // The path of one that waited to be measured anew tells of another moment or stop.
      dropPath.run(row.id);
      setFigures.run({
        ...excursion,
        ...postExit,
        untilText: new Date(postExit.until).toISOString(),
        checkedText,
        id: row.id,
      });
      // Until its tracking has ended, a trade's path still grows.
      if (postExit.end !== 'open') paths.push({ row, path });
    }
    savePnlPaths(journal, paths);
    return measured.filter((trade) => !trades.includes(trade)).map(({ row }) => row.id);
  });
}
