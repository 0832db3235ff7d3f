import { compareText } from '../../../shared/values/compareText';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Incoming, KnownTrade } from './comparedTrades';
import { minuteOf, minutesAround } from './entryWindow';
import { differencesOf, isSameExitTime } from './sameTrade';

type TradePair<One> = {
  index: number;
  incoming: One;
  stored: KnownTrade;
  differences: number[];
  isSameExitTime: boolean;
};

/** Answers which of the stored trades each of a batch may be. */
export function pairsOf<One extends Incoming>(batch: readonly One[], stored: readonly KnownTrade[]): TradePair<One>[] {
  if (stored.length === 0) return [];
  // Too many to compare each with each: the same trade has the key, the study's id or the minute in common.
  const byTrait = new Map<string | null, KnownTrade[]>();
  for (const known of stored) {
    for (const trait of [known.key, known.sourceId, minuteOf(known.entryTime)]) addToGroup(byTrait, trait, known);
  }
  const pairs: TradePair<One>[] = [];
  // A scalp can stand for its neighbours on both sides: only in turn does none take the one that the next one needs.
  for (const incoming of batch.toSorted((a, b) => compareText(a.trade.entryTime, b.trade.entryTime))) {
    const { index, key, trade } = incoming;
    for (const trait of [key, trade.sourceId ?? '', ...minutesAround(trade.entryTime)]) {
      for (const known of byTrait.get(trait) ?? []) {
        const differences = differencesOf(incoming, known);
        if (!differences) continue;
        pairs.push({ index, incoming, stored: known, differences, isSameExitTime: isSameExitTime(trade, known) });
      }
    }
  }
  return pairs;
}
