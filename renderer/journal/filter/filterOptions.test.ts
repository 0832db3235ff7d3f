/*
 * Checks that the accounts and markets offered by `filterOptions` appear once each, with accounts
 * in reading order and micros grouped on request.
 */
import { afterEach, expect, it } from 'vitest';
import { DEFAULT_SYMBOL_GROUPING, setSymbolGrouping } from '../../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../../shared/trades/trade';
import { filterOptions, marketText } from './filterOptions';

const trade = (symbol: string, account: string, accountName = account) =>
  ({ symbol, account, accountName, values: [] }) as Partial<StoredTrade> as StoredTrade;
const TRADES = [
  trade('NQ', 'Acct10'),
  trade('MES', 'Acct2'),
  trade('MNQ', 'Acct2'),
  trade('MES', 'Acct10'),
  trade('MES', '77120', 'Acct3'),
];

afterEach(() => setSymbolGrouping(DEFAULT_SYMBOL_GROUPING));

it.each([
  { groupMicros: true, markets: ['ES + MES', 'NQ + MNQ'] },
  { groupMicros: false, markets: ['MES', 'MNQ', 'NQ'] },
])('offers each account and market once, micros grouped: $groupMicros', ({ groupMicros, markets }) => {
  setSymbolGrouping({ groupMicros });
  const options = filterOptions(TRADES);
  // Sorted by display name with numbers by size: 77120 reads as Acct3 and so stands between Acct2
  // and Acct10.
  expect(options.accounts).toEqual(['Acct2', '77120', 'Acct10']);
  // ES leads its text although only MES was traded, because the market itself is the key.
  expect([...options.markets.keys()].map((market) => marketText(market, options.markets)).sort()).toEqual(markets);
});
