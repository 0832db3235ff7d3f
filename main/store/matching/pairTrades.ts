import { compareText } from '../../../shared/values/compareText';
import { addToGroup } from '../../../shared/values/groupBy';
import { pairUp } from './pairUp';
import { differencesOf, type Incoming } from './sameTrade';
import { minuteOf, minutesAround, type StoredTradeFill } from './storedFills';

/** Answers the stored trade that each of a batch is, by its place there; each stored one stands for only one. */
export function pairTrades(
  batch: readonly Incoming[],
  stored: readonly StoredTradeFill[],
): Map<number, StoredTradeFill> {
  const byPlace = new Map<string | null, StoredTradeFill[]>();
  for (const fill of stored) {
    for (const place of [fill.key, fill.sourceId, minuteOf(fill.entryTime)]) addToGroup(byPlace, place, fill);
  }
  const pairs = batch
    // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
    .toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime))
    .flatMap((incoming) => {
      const { index, key, trade } = incoming;
      const places = [key, trade.sourceId || '', ...minutesAround(trade.entryTime)];
      const near = new Set(places.flatMap((place) => byPlace.get(place) ?? []));
      return [...near].flatMap((fill) => {
        const differences = differencesOf(incoming, fill);
        return differences ? { index, stored: fill, differences } : [];
      });
    });
  return pairUp(pairs);
}
