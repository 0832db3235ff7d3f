/*
 * Builds complete trades for tests from the few fields that matter to them. `tradesOf` goes
 * through `testTrade` and sets only ids, results and exit times.
 */
import type { StoredTrade } from '../trades/trade';

/** A long trade of one ES contract without a stop, in which only what a test names matters. */
export function testTrade(fields: Partial<StoredTrade> = {}): StoredTrade {
  const entryTime = fields.entryTime ?? '2025-03-03T10:00:00';
  // Without an exit time the trade ends when it begins.
  const exitTime = fields.exitTime ?? entryTime;
  const exitPrice = fields.exitPrice ?? 5000;
  const quantity = fields.quantity ?? 1;
  // The four values worked out above come after `fields`, so a field passed as undefined can't
  // wipe out its default. Other fields don't follow each other: naming `maxOpenProfit` leaves
  // `importedMaxOpenProfit` at 0.
  return {
    id: 1,
    platform: 'sierra-chart',
    account: 'Live',
    symbol: 'ES',
    contract: 'ESH25',
    isSim: false,
    accountName: 'Live',
    direction: 'long',
    entryPrice: 5000,
    exits: [{ quantity, price: exitPrice, time: exitTime }],
    grossPnl: 0,
    commission: 0,
    importedCommission: 0,
    maxOpenProfit: 0,
    maxOpenLoss: 0,
    importedMaxOpenProfit: 0,
    importedMaxOpenLoss: 0,
    hasImportedExcursion: true,
    priceExcursion: null,
    excursionChoice: null,
    excursionSource: 'import',
    note: '',
    journalNote: '',
    bookmarked: false,
    stopPrice: null,
    importedStopPrice: null,
    stopCopiedFrom: null,
    stopOverride: null,
    targetPrice: null,
    importedTargetPrice: null,
    targetOverride: null,
    riskOverride: null,
    commissionOverride: null,
    screenshotCount: 0,
    edited: false,
    postExit: null,
    tags: [],
    values: [],
    ...fields,
    entryTime,
    exitTime,
    exitPrice,
    quantity,
  };
}

/** One trade for each result, one after the other on one day. */
export function tradesOf(...results: number[]): StoredTrade[] {
  // The place gives the minute, so the order by exit time is that of the arguments; a 61st result
  // would get the minute 60.
  return results.map((grossPnl, place) =>
    testTrade({ id: place + 1, grossPnl, exitTime: `2025-03-03T10:${String(place).padStart(2, '0')}:00` }),
  );
}
