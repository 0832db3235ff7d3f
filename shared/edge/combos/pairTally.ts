import { type ComboTable, LOST, WON } from './comboTable';

/** What is known of every pair of keys; a pair stands at the first key's number times `size` plus the second's. */
type PairTally = {
  size: number;
  /** Three for each pair, one for each outcome. */
  counts: Int32Array;
  totals: Float64Array;
};

export type PairFigures = { trades: number; won: number; lost: number; total: number };

export function pairTally(size: number): PairTally {
  return {
    size,
    counts: new Int32Array(3 * size * size),
    totals: new Float64Array(size * size),
  };
}

export function clearTally({ counts, totals }: PairTally): void {
  counts.fill(0);
  totals.fill(0);
}

export function countOf({ counts }: PairTally, pair: number): number {
  return (counts[3 * pair] ?? 0) + (counts[3 * pair + 1] ?? 0) + (counts[3 * pair + 2] ?? 0);
}

export function figuresOf(tally: PairTally, pair: number): PairFigures {
  return {
    trades: countOf(tally, pair),
    won: tally.counts[3 * pair + WON] ?? 0,
    lost: tally.counts[3 * pair + LOST] ?? 0,
    total: tally.totals[pair] ?? 0,
  };
}

/** Counts the trades at these places under every pair of their used keys that lie in two dimensions. */
export function addPairs(tally: PairTally, table: ComboTable, places: Int32Array, isUsed: Uint8Array): void {
  const { counts, totals, size } = tally;
  const { tradeKeys, starts, outcomes, results } = table;
  const dimensions = Int32Array.from(table.keys, ({ dimension }) => dimension);
  const own = new Int32Array(size);
  for (const place of places) {
    const outcome = outcomes[place] ?? 0;
    const result = results[place] ?? 0;
    const end = starts[place + 1] ?? 0;
    let length = 0;
    for (let key = starts[place] ?? 0; key < end; key += 1) {
      const number = tradeKeys[key] ?? 0;
      if (isUsed[number] === 1) own[length++] = number;
    }
    for (let first = 0; first < length; first += 1) {
      const row = (own[first] ?? 0) * size;
      const dimension = dimensions[own[first] ?? 0];
      let second = first + 1;
      while (second < length && dimensions[own[second] ?? 0] === dimension) second += 1;
      // A hundred million pairs pass through here.
      for (; second < length; second += 1) {
        const pair = row + (own[second] ?? 0);
        const count = 3 * pair + outcome;
        counts[count] = (counts[count] ?? 0) + 1;
        totals[pair] = (totals[pair] ?? 0) + result;
      }
    }
  }
}
