import { compareText } from '../../../shared/values/compareText';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Incoming } from './comparedTrades';
import { differencesOf } from './differencesOf';
import { minuteOf, minutesAround } from './entryWindow';
import { isSameExitTime } from './sameTrade';
import type { StoredTradeFill } from './storedFills';

/** A trade of a batch, by its place there, and a stored one that it may be. */
export type TradePair = {
  index: number;
  stored: StoredTradeFill;
  differences: number[];
  isSameExitTime: boolean;
};

/** Answers which of the stored trades each of a batch may be. */
export function pairsOf(batch: readonly Incoming[], stored: readonly StoredTradeFill[]): TradePair[] {
  if (stored.length === 0) return [];
  // Too many to compare each with each: the same trade has the key, the study's id or the minute in common.
  const byTrait = new Map<string | null, StoredTradeFill[]>();
  for (const fill of stored) {
    for (const trait of [fill.key, fill.sourceId, minuteOf(fill.entryTime)]) addToGroup(byTrait, trait, fill);
  }
  const pairs: TradePair[] = [];
  // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
  for (const incoming of batch.toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime))) {
    const { index, key, trade } = incoming;
    for (const trait of [key, trade.sourceId ?? '', ...minutesAround(trade.entryTime)]) {
      for (const fill of byTrait.get(trait) ?? []) {
        const differences = differencesOf(incoming, fill);
        if (differences) pairs.push({ index, stored: fill, differences, isSameExitTime: isSameExitTime(trade, fill) });
      }
    }
  }
  return pairs;
}
