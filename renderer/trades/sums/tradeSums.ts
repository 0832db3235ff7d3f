/*
 * Reduces trades to a net, an average and a win rate in the page's unit.
 */
import { sumOf } from '../../../shared/stats/average';
import { winRate } from '../../../shared/stats/winRate';
import type { StoredTrade } from '../../../shared/trades/trade';
import { roundCents } from '../../../shared/values/money';
import type { PageResultUnit } from '../../journal/resultUnit';

/** The figures above a table; null where no trade counts. */
type TradeSums = { net: number | null; winRate: number | null; average: number | null };

export function tradeSums(trades: readonly StoredTrade[], result: Pick<PageResultUnit, 'of'>): TradeSums {
  // Drops only null, so a result of 0 still counts in the average. The win rate takes all trades,
  // even those without a result.
  const results = trades.map(result.of).filter((value) => value !== null);
  const net = results.length === 0 ? null : roundCents(sumOf(results));
  return {
    net,
    winRate: winRate(trades),
    average: net === null ? null : roundCents(net / results.length),
  };
}
