import { marketOf } from '../../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../../shared/trades/trade';
import { valueNamesOf } from '../../../shared/trades/tradeValues';
import { groupBy } from '../../../shared/values/groupBy';
import { accountChoices } from '../accountChoices';
import { naturalOrder } from '../naturalOrder';

/** What the trades offer to choose from. */
type FilterOptions = {
  /** In the order of the names that the trader reads. */
  accounts: string[];
  /** By account. */
  displayNames: ReadonlyMap<string, string>;
  /** The traded symbols under each market. */
  markets: ReadonlyMap<string, string[]>;
  valueNames: string[];
};

export function filterOptions(trades: readonly StoredTrade[]): FilterOptions {
  const choices = accountChoices(trades);
  return {
    accounts: choices.map(({ name }) => name),
    displayNames: new Map(choices.map(({ name, displayName }) => [name, displayName])),
    markets: groupBy(uniqueSorted(trades.map((trade) => trade.symbol)), marketOf),
    valueNames: valueNamesOf(trades),
  };
}

/** The market with the other symbols that count under it: "ES + MES". */
export function marketText(market: string, markets: FilterOptions['markets']): string {
  const others = (markets.get(market) ?? []).filter((symbol) => symbol !== market);
  return [market, ...others].join(' + ');
}

/** Each text once, in natural order. */
export function uniqueSorted(texts: Iterable<string>): string[] {
  return [...new Set(texts)].sort(naturalOrder.compare);
}
