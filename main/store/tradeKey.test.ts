/*
 * Pins the exact text of the keys that tradeKeys makes for a batch, since a changed format would
 * no longer match stored keys.
 */
import { expect, it } from 'vitest';
import type { ImportedTrade } from '../../shared/trade';
import { tradeKeys } from './tradeKey';

const TRADE: ImportedTrade = {
  platform: 'sierra-chart',
  account: 'Sim1',
  symbol: 'ES',
  contract: 'ESU4',
  isSim: false,
  direction: 'long',
  entryTime: '2024-06-03T09:30:00',
  exitTime: '2024-06-03T09:35:00',
  quantity: 2,
  entryPrice: 5000.25,
  exitPrice: 5001,
  exits: [],
  grossPnl: 75,
  commission: 0,
  maxOpenProfit: 75,
  maxOpenLoss: 0,
  stopPrice: null,
  note: '',
};

it('writes keys as they stand in old journals, apart for equal trades of a batch', () => {
  // Without a sourceId the price 0.0067125 is rounded to 0.006713; with one it stands in full.
  // Repeats of TRADE get #2 and #3, even with other trades in between.
  const yen = { ...TRADE, symbol: '6J', contract: '6JU4', entryPrice: 0.0067125 };
  expect(tradeKeys([TRADE, yen, { ...yen, sourceId: '7|x1' }, TRADE, TRADE])).toEqual([
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25',
    'sierra-chart|Sim1|6JU4|long|2024-06-03T09:30:00|2|0.006713',
    'sierra-chart|Sim1|6JU4|long|2024-06-03T09:30:00|2|0.0067125|7|x1',
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25#2',
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25#3',
  ]);
});
