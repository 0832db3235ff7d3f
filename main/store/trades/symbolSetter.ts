import { commissionRater } from '../accounts/commissionRater';
import type { Journal } from '../database';
import { clearPriceExcursion } from './clearPriceExcursion';

/** Names the product of a trade that had come in under its full-size contract or its micro, and forgets what hung on it. */
export function symbolSetter(journal: Journal): (id: number, symbol: string) => void {
  const setSymbol = journal.prepare(`UPDATE trades SET symbol = @symbol,
      reported_symbol = nullif(COALESCE(reported_symbol, symbol), @symbol)
    WHERE id = @id`);
  const dropPath = journal.prepare('DELETE FROM trade_pnl_paths WHERE trade_id = ?');
  const rate = commissionRater(journal);
  return (id, symbol) => {
    setSymbol.run({ id, symbol });
    clearPriceExcursion(journal, id);
    dropPath.run(id);
    rate(id);
  };
}
