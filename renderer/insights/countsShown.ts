import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { cutsDays } from '../journal/filter/pageFilter';

/** Beside what goes by a trade's place in its day; null where the filter leaves whole days. */
export function countsShown(filter: TradeFilter): string | null {
  return cutsDays(filter) ? 'This counts the trades shown: the filter may leave out others of the same day.' : null;
}
