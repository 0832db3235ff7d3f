import type { ComboTable } from './comboTable';
import { addPairs, clearTally, countOf, figuresOf, type PairFigures, pairTally } from './pairTally';
import type { TradesByKey } from './tradesByKey';

/** Which of how many parts of a search: each takes other first keys. */
export type SearchPart = { at: number; of: number };

/**
 * Goes through the sets of two and three keys of different dimensions that have enough trades and in which every part
 * cuts some away: otherwise the other parts alone say the same.
 */
export function searchCombos(
  table: ComboTable,
  lists: TradesByKey,
  minTrades: number,
  part: SearchPart,
  visit: (keys: number[], figures: PairFigures) => void,
): void {
  const size = table.keys.length;
  const lengthOf = (key: number) => lists[key]?.length ?? 0;
  const pairs = pairTally(size);
  const isUsed = Uint8Array.from(lists, ({ length }, key) => Number(length >= minTrades && table.combined[key]));
  addPairs(pairs, table, Int32Array.from(table.outcomes.keys()), isUsed);

  // One first key after the other, all through the same small table: the sets of three would fill the memory at once.
  const triples = pairTally(size);
  for (let a = part.at; a < size; a += part.of) {
    const partners: number[] = [];
    for (let b = a + 1; b < size; b += 1) {
      const count = countOf(pairs, a * size + b);
      if (count === 0 || count < minTrades || count === lengthOf(a) || count === lengthOf(b)) continue;
      partners.push(b);
      visit([a, b], figuresOf(pairs, a * size + b));
    }
    if (partners.length < 2) continue;

    const isPartner = new Uint8Array(size);
    for (const b of partners) isPartner[b] = 1;
    addPairs(triples, table, lists[a] ?? new Int32Array(), isPartner);
    for (const [place, b] of partners.entries()) {
      const withB = countOf(pairs, a * size + b);
      for (let next = place + 1; next < partners.length; next += 1) {
        const c = partners[next] ?? 0;
        const count = countOf(triples, b * size + c);
        if (count === 0 || count < minTrades || count === withB) continue;
        if (count === countOf(pairs, a * size + c) || count === countOf(pairs, b * size + c)) continue;
        visit([a, b, c], figuresOf(triples, b * size + c));
      }
    }
    clearTally(triples);
  }
}
