import { DAY_MS } from '../../../shared/time/days';
import type { Journal } from '../database';
import { movedTime } from './entryWindow';
import { pairTrades } from './pairTrades';
import type { Incoming } from './sameTrade';
import { fillsAround, type StoredTradeFill } from './storedFills';

const QUARTER = 15 * 60_000;
const HOUR = 4 * QUARTER;
/** Between the clocks at the two ends of the world. */
const FARTHEST = 26 * HOUR;
/** All clocks differ by whole quarter hours. The same hour of another day is no other clock. */
const DISTANCES = Array.from({ length: (2 * FARTHEST) / QUARTER + 1 }, (_, place) => place * QUARTER - FARTHEST).filter(
  (distance) => distance % DAY_MS !== 0,
);
/** From the usual distance: each of the two clocks may be changed by an hour in between. */
const CLOCK_CHANGES = [0, -1, 1, -2, 2].map((hours) => hours * HOUR);
const FEWEST = 3;
const SAMPLE = 200;

/**
 * Finds the trades that a batch tells at other hours than the journal does. A new trade can be like an old one: only where
 * most are found at the same distance, the clock is another.
 */
export function findOnOtherClock(
  journal: Journal,
  batch: readonly Incoming[],
  free: (fills: readonly StoredTradeFill[]) => StoredTradeFill[],
): Map<number, StoredTradeFill> {
  const found = new Map<number, StoredTradeFill>();
  if (batch.length < FEWEST) return found;
  const sample = batch.filter((_, place) => place % Math.ceil(batch.length / SAMPLE) === 0);
  const readAround = (entries: readonly Incoming[], distances: readonly number[]) =>
    free(
      fillsAround(
        journal,
        distances.flatMap((distance) => toldAt(entries, distance)),
      ),
    );
  const alike = readAround(sample, DISTANCES);
  const counts = DISTANCES.map((distance) => pairTrades(toldAt(sample, distance), alike).size);
  const most = Math.max(...counts);
  if (most === 0) return found;
  const usual = DISTANCES[counts.indexOf(most)] ?? 0;
  const stored = readAround(
    batch,
    CLOCK_CHANGES.map((change) => usual + change),
  );
  for (const change of CLOCK_CHANGES) {
    const used = new Set(Array.from(found.values(), ({ id }) => id));
    const left = batch.filter(({ index }) => !found.has(index));
    const pairs = pairTrades(
      toldAt(left, usual + change),
      stored.filter(({ id }) => !used.has(id)),
    );
    for (const [index, fill] of pairs) found.set(index, fill);
  }
  return found.size >= FEWEST && found.size * 2 > batch.length ? found : new Map();
}

function toldAt(batch: readonly Incoming[], distance: number): Incoming[] {
  return batch.map((incoming) => {
    const { entryTime, exitTime } = incoming.trade;
    return {
      ...incoming,
      key: '',
      trade: { ...incoming.trade, entryTime: movedTime(entryTime, distance), exitTime: movedTime(exitTime, distance) },
    };
  });
}
