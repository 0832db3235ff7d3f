import { compareText } from '../../../shared/values/compareText';
import { addToGroup } from '../../../shared/values/groupBy';
import { pairUp } from './pairUp';
import { differencesOf, type Incoming } from './sameTrade';
import { minuteOf, minutesAround, type StoredTradeFill } from './storedFills';

/** Answers which of these stored trades each of a batch is, by its place there. */
export function tradePairer(
  stored: readonly StoredTradeFill[],
): (batch: readonly Incoming[]) => Map<number, StoredTradeFill> {
  const byPlace = new Map<string | null, StoredTradeFill[]>();
  for (const fill of stored) {
    for (const place of [fill.key, fill.sourceId, minuteOf(fill.entryTime)]) addToGroup(byPlace, place, fill);
  }
  return (batch) => {
    const pairs = batch.flatMap((incoming) => {
      const { index, key, trade } = incoming;
      const places = [key, trade.sourceId || '', ...minutesAround(trade.entryTime)];
      const near = new Set(places.flatMap((place) => byPlace.get(place) ?? []));
      return Array.from(near).flatMap((fill) => {
        const differences = differencesOf(incoming, fill);
        return differences ? { index, stored: fill, differences, entryTime: trade.entryTime } : [];
      });
    });
    // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
    return pairUp(pairs.toSorted((a, b) => compareText(a.entryTime, b.entryTime)));
  };
}
