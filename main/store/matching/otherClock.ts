import { DAY_MS } from '../../../shared/time/days';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import type { Incoming, KnownTrade } from './comparedTrades';
import { movedTime } from './entryWindow';
import { pairsOf } from './pairsOf';
import { pairUp } from './pairUp';
import { tradesAround } from './storedFills';

const QUARTER = 15 * 60_000;
const HOUR = 4 * QUARTER;
/** Between the clocks at the two ends of the world. */
const FARTHEST = 26 * HOUR;
/** All clocks differ by whole quarter hours. The same hour of another day is no other clock. */
const DISTANCES = Array.from({ length: (2 * FARTHEST) / QUARTER + 1 }, (_, place) => place * QUARTER - FARTHEST).filter(
  (distance) => distance % DAY_MS !== 0,
);
/** Each of the two clocks may be changed by an hour in between. */
const CLOCK_CHANGES = 2 * HOUR;
const FEWEST = 3;
const SAMPLE = 30;

/**
 * Finds the trades that a batch tells at other hours than the journal does, of those that are free. A new trade can be like
 * an old one: only where most are found at the same distance, the clock is another.
 */
export function findOnOtherClock(
  journal: Journal,
  batch: readonly Incoming[],
  isFree: (known: KnownTrade) => boolean,
): Map<number, KnownTrade> {
  if (batch.length < FEWEST) return new Map();
  /** Those that were held as long, too: at another hour there may be a trade that is like it otherwise. */
  const pairsAt = (distances: readonly number[], entries: readonly Incoming[]) => {
    const told = distances.flatMap((distance) => entries.map((incoming) => toldAt(distance, incoming)));
    return pairsOf(told, tradesAround(journal, told).filter(isFree)).filter((pair) => pair.isSameExitTime);
  };

  const sample = batch.filter((_, place) => place % Math.ceil(batch.length / SAMPLE) === 0);
  const byDistance = groupBy(pairsAt(DISTANCES, sample), ({ incoming }) => incoming.distance);
  const [usual] = [...byDistance]
    .map(([distance, pairs]) => [distance, pairUp(pairs).size] as const)
    .reduce((most, next) => (next[1] > most[1] ? next : most), [0, 0]);
  if (usual === 0) return new Map();

  const changeOf = (distance: number) => Math.abs(distance - usual);
  const likely = DISTANCES.filter((distance) => changeOf(distance) % HOUR === 0 && changeOf(distance) <= CLOCK_CHANGES);
  const pairs = pairsAt(likely, batch).map((pair) => ({
    ...pair,
    differences: [changeOf(pair.incoming.distance), ...pair.differences],
  }));
  const found = pairUp(pairs);
  return found.size >= FEWEST && found.size * 2 > batch.length ? found : new Map();
}

/** A trade as a clock would tell it that is so far ahead. */
function toldAt(distance: number, { trade, ...incoming }: Incoming): Incoming & { distance: number } {
  const [entryTime, exitTime] = [movedTime(trade.entryTime, distance), movedTime(trade.exitTime, distance)];
  return { ...incoming, key: '', trade: { ...trade, entryTime, exitTime }, distance };
}
