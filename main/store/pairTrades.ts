import { compareText } from '../../shared/values/compareText';
import { pairUp } from './pairUp';
import type { ImportedFill, SameTradeFinder } from './sameTrade';

/** Answers which of the stored ones each trade of a batch repeats, by the places given; each stands for only one. */
export function pairTrades<Stored extends { id: number }>(
  batch: readonly { index: number; trade: ImportedFill }[],
  findSame: SameTradeFinder<Stored>,
  differencesOf: (trade: ImportedFill, stored: Stored) => number[],
): Map<number, Stored> {
  // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
  const inOrder = batch.toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime));
  return pairUp(
    inOrder.flatMap(({ index, trade }) =>
      findSame(trade).map((stored) => ({ index, stored, differences: differencesOf(trade, stored) })),
    ),
  );
}
