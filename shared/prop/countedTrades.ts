import type { PropTrade } from '../accounts/accounts';
import { entryDay } from '../time/tradingDay';
import type { PropRules } from './propRules';

/** The trades since the account started under these rules. */
export function countedTrades<T extends PropTrade>({ startDate }: PropRules, trades: readonly T[]): readonly T[] {
  return startDate === null ? trades : trades.filter((trade) => entryDay(trade) >= startDate);
}
