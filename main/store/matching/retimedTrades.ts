import { clockTime } from '../../../shared/time/clockTime';
import { DAY_MS } from '../../../shared/time/days';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { pairUp } from './pairUp';
import { readRemoved } from './removedTrades';
import { batchSpan, isSameExit, isSamePosition, type Span, type StoredFill } from './sameTrade';
import { readFills } from './storedFills';

/** What the journal has of a trade that a list tells at another hour now. */
export type RetimedTrade = StoredFill & {
  /** Below zero for one that was removed for good. */
  id: number;
  tradeKey: string;
  /** Not known of a removed one. */
  exitTime: string | null;
  deleted: boolean;
  commission: number;
};

const HOUR = 60 * 60_000;
/** Between the clocks at the two ends of the world. */
const FARTHEST = 26 * HOUR;
/** Each of the two clocks may be changed by an hour in between. */
const CLOCK_CHANGES = 2 * HOUR;
const FEWEST = 3;
const SAMPLE = 200;

type Entries = readonly { index: number; trade: ImportedTrade }[];

/**
 * Finds the trades that a list tells at other hours than an earlier one did. A new trade can be like an old one: only
 * where most are found at the same distance, the clock is another.
 */
export function findRetimed(journal: Journal, batch: Entries, ownKeys: ReadonlySet<string>): Map<number, RetimedTrade> {
  if (batch.length < FEWEST) return new Map();
  if (batch.length > 10 * SAMPLE) {
    // Where most are found, most of a few are: a long list of new trades is not to be searched for in vain.
    const step = Math.floor(batch.length / SAMPLE);
    const sample = batch.filter((_, place) => place % step === 0);
    if (findRetimed(journal, sample, ownKeys).size === 0) return new Map();
  }
  const pairs = movedPairs(journal, batch, ownKeys);
  const byDistance = [...groupBy(pairs, ({ distance }) => distance)];
  const [usual] = byDistance.reduce((most, next) => (next[1].length > most[1].length ? next : most), [0, []]);
  const found = pairUp(
    pairs
      .filter(({ distance }) => (distance - usual) % HOUR === 0 && Math.abs(distance - usual) <= CLOCK_CHANGES)
      .map(({ distance, trade, ...pair }) => ({
        ...pair,
        // Scalps of one second differ only in its parts.
        differences: [Math.abs(distance - usual), partsOfSecond(trade) === partsOfSecond(pair.stored) ? 0 : 1],
      })),
  );
  return found.size >= FEWEST && found.size * 2 > batch.length ? found : new Map();
}

type MovedPair = { index: number; trade: ImportedTrade; stored: RetimedTrade; distance: number };

/** Each trade of the batch with those of the journal that it can be, and by how much its hours have moved then. */
function movedPairs(journal: Journal, batch: Entries, ownKeys: ReadonlySet<string>): MovedPair[] {
  const trades = batch.map(({ trade }) => trade);
  const looks = trades.map(looksOf);
  const alike = storedAlike(journal, batchSpan(trades, FARTHEST), new Set(looks));
  const stored = groupBy(
    alike.filter(({ tradeKey }) => !ownKeys.has(tradeKey)),
    looksOf,
  );
  return batch.flatMap(({ index, trade }, place) =>
    (stored.get(looks[place] ?? '') ?? []).flatMap((row) => {
      const distance = isSamePosition(row, trade) && isSameExit(row, trade) ? distanceOf(trade, row) : undefined;
      return distance === undefined ? [] : { index, trade, stored: row, distance };
    }),
  );
}

/** The trades of a span of time that have one of the looks; one corrected by hand may have looked otherwise. */
function storedAlike(journal: Journal, span: Span, looks: ReadonlySet<string>): RetimedTrade[] {
  const ids = journal
    .prepare<[string, string], Looks & { id: number }>(
      `SELECT id, account, direction, entry_time AS entryTime FROM trades
      WHERE entry_time BETWEEN ? AND ?`,
    )
    .all(span.from, span.to)
    .flatMap((row) => (looks.has(looksOf(row)) ? row.id : []));
  const edited = journal.prepare<[], number>('SELECT id FROM trades WHERE original_json IS NOT NULL').pluck().all();
  const removed = readRemoved(journal, span);
  return [
    ...readFills(journal, [...ids, ...edited]),
    ...removed.map((trade) => ({ ...trade, id: -trade.id, exitTime: null, deleted: true, commission: 0 })),
  ];
}

/** By how much a trade's hours have moved; undefined where that can't be, as at the same hour of another day. */
function distanceOf(trade: ImportedTrade, row: RetimedTrade): number | undefined {
  const distance = secondOf(trade.entryTime) - secondOf(row.entryTime);
  const exitDistance = row.exitTime === null ? distance : secondOf(trade.exitTime) - secondOf(row.exitTime);
  // A clock may be changed while the trade is held.
  const isSameLength = [0, HOUR].includes(Math.abs(exitDistance - distance));
  return isSameLength && distance % DAY_MS !== 0 && Math.abs(distance) <= FARTHEST ? distance : undefined;
}

type Looks = Pick<StoredFill, 'account' | 'direction' | 'entryTime'>;

/** What stays the same on any clock: they all differ by whole quarter hours. */
function looksOf({ account, direction, entryTime }: Looks): string {
  return `${Number(entryTime.slice(14, 16)) % 15}${entryTime.slice(16, 19)}|${direction}|${account}`;
}

function secondOf(time: string): number {
  return clockTime(time.slice(0, 19));
}

function partsOfSecond({ entryTime }: Pick<StoredFill, 'entryTime'>): string {
  return entryTime.slice(19);
}
