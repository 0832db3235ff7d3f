/*
 * Checks which typed searches find one deleted short trade, using the same search text and word
 * matching together.
 */
import { expect, it } from 'vitest';
import type { DeletedTrade } from '../../../shared/trades/trade';
import { matches, searchWords } from '../../../shared/values/matches';
import { searchTextOf } from './searchTrades';

const trade: DeletedTrade = {
  id: 1,
  symbol: 'MES',
  direction: 'short',
  account: 'U-204',
  accountName: 'Longboat 2',
  entryTime: '2025-03-14T09:31:00',
  netPnl: -120.5,
  deletedAt: '2025-04-01T12:00:00Z',
};

// Each word has to be found, in any order and case: 'es gone' fails although MES holds 'es'.
// 'long' matches through the account name Longboat, not the direction.
it.each([
  ['', true],
  ['  es   SHORT ', true],
  ['es gone', false],
  ['long', true],
  ['2025-03', true],
  ['14 mar', true],
  ['-$ 120.50', true],
  ['boat u-204', true],
])('finds a deleted trade by "%s": %s', (search, expected) =>
  expect(matches(searchTextOf(trade), searchWords(search))).toBe(expected),
);
