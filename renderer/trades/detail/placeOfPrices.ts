import { type FoundPnlPath, isJustBehind, type PnlPathResult, stoppedOut } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';

const HOUR_MS = 3_600_000;

/**
 * What stands in for the prices of a trade while its last ones are on their way; null when none are. Shown unseen, its
 * made-up figures hold the place of the real ones, so that nothing moves under the trader's hand when these come.
 */
export function placeOfPrices(
  trade: StoredTrade,
  answer: PnlPathResult | null,
): { trade: StoredTrade; path: FoundPnlPath } | null {
  const gap = answer?.ok === false ? answer.gap : undefined;
  if (gap?.file === undefined || gap.last === undefined || !isJustBehind(gap.last, gap.to)) return null;
  const { file, to } = gap;
  const { maxOpenProfit: mfe, maxOpenLoss: mae, exitPrice } = trade;
  // What no list has told will be taken from the prices, which have moved even where the result is nothing.
  const untold = !trade.hasImportedExcursion && ({ excursionSource: 'price', maxOpenProfit: mfe || 1 } as const);
  const until = Date.now() + HOUR_MS;
  return {
    trade: {
      ...trade,
      ...untold,
      priceExcursion: { mfe, mae, file },
      postExit: { bestPrice: exitPrice, ticks: 1, dollars: 0, secondsToBest: 10, end: 'open', until },
    },
    path: {
      ok: true,
      file,
      points: [],
      markers: [],
      after: stoppedOut(trade, exitPrice, trade.stopPrice) ? [] : [[to, 0]],
    },
  };
}
