import { compareText } from '../../../shared/values/compareText';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Incoming, KnownTrade } from './comparedTrades';
import { minuteOf, minutesAround } from './entryWindow';
import { differencesOf, isSameExitTime } from './sameTrade';

/** A trade of a batch, by its place there, and a stored one that it may be. */
type TradePair = {
  index: number;
  stored: KnownTrade;
  differences: number[];
  isSameExitTime: boolean;
};

/** Answers which of the stored trades each of a batch may be. */
export function pairsOf(batch: readonly Incoming[], stored: readonly KnownTrade[]): TradePair[] {
  if (stored.length === 0) return [];
  // Too many to compare each with each: the same trade has the key, the study's id or the minute in common.
  const byTrait = new Map<string | null, KnownTrade[]>();
  for (const known of stored) {
    for (const trait of [known.key, known.sourceId, minuteOf(known.entryTime)]) addToGroup(byTrait, trait, known);
  }
  const pairs: TradePair[] = [];
  // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
  for (const incoming of batch.toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime))) {
    const { index, key, trade } = incoming;
    for (const trait of [key, trade.sourceId ?? '', ...minutesAround(trade.entryTime)]) {
      for (const known of byTrait.get(trait) ?? []) {
        const differences = differencesOf(incoming, known);
        if (differences)
          pairs.push({ index, stored: known, differences, isSameExitTime: isSameExitTime(trade, known) });
      }
    }
  }
  return pairs;
}
