import { DAY_MS } from '../../../shared/time/days';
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
  const sample = batch.filter((_, place) => place % Math.ceil(batch.length / SAMPLE) === 0);
  const samples = DISTANCES.map((distance) => toldAt(sample, distance));
  const alike = tradesAround(journal, samples.flat()).filter(isFree);
  const counts = samples.map((told) => pairByExitTime(told, alike).size);
  const most = Math.max(...counts);
  if (most === 0) return new Map();
  const usual = DISTANCES[counts.indexOf(most)] ?? 0;
  const told = DISTANCES.flatMap((distance) => {
    const clockChange = Math.abs(distance - usual);
    return clockChange % HOUR === 0 && clockChange <= CLOCK_CHANGES ? toldAt(batch, distance, clockChange) : [];
  });
  const found = pairByExitTime(told, tradesAround(journal, told).filter(isFree));
  return found.size >= FEWEST && found.size * 2 > batch.length ? found : new Map();
}

/** At another hour there may be a trade like it that left later. */
function pairByExitTime(batch: readonly Incoming[], stored: readonly KnownTrade[]): Map<number, KnownTrade> {
  return pairUp(pairsOf(batch, stored).filter((pair) => pair.isSameExitTime));
}

/** The batch as it would be told so much later. */
function toldAt(batch: readonly Incoming[], distance: number, clockChange = 0): Incoming[] {
  return batch.map(({ trade, ...incoming }) => ({
    ...incoming,
    key: '',
    clockChange,
    trade: {
      ...trade,
      entryTime: movedTime(trade.entryTime, distance),
      exitTime: movedTime(trade.exitTime, distance),
    },
  }));
}
