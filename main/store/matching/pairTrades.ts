import { compareText } from '../../../shared/values/compareText';
import { pairUp } from './pairUp';
import { type ImportedFill, priceDifference, type SameTradeFinder, type StoredFill } from './sameTrade';

type PairedFill = StoredFill & { id: number };

/**
 * Answers which of the stored ones each trade of a batch repeats, by the places given; each stands for only one. Of
 * several scalps at one price within a second, those find each other that the study calls the same, and then those with
 * the nearest prices and the fewest further differences.
 */
export function pairTrades<Stored extends PairedFill>(
  batch: readonly { index: number; trade: ImportedFill }[],
  findSame: SameTradeFinder<Stored>,
  furtherDifferences: (trade: ImportedFill, stored: Stored) => number[] = () => [],
): Map<number, Stored> {
  const differencesOf = (trade: ImportedFill, stored: Stored) => [
    trade.sourceId && trade.sourceId === stored.sourceId ? 0 : 1,
    priceDifference(trade.entryPrice, stored.entryPrice),
    priceDifference(trade.exitPrice, stored.exitPrice ?? trade.exitPrice),
    ...furtherDifferences(trade, stored),
  ];
  const pairs = batch.flatMap(({ index, trade }) =>
    findSame(trade).map((stored) => ({ index, trade, stored, differences: differencesOf(trade, stored) })),
  );
  // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
  return pairUp(pairs.toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime)));
}
