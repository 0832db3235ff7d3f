import { setImmediate } from 'node:timers/promises';
import type { StoredTrade } from '../../../shared/trades/trade';
import { partsOf } from '../../../shared/values/partsOf';
import type { Journal } from '../../store/database';
import { getTrades } from '../../store/trades/trades';

/** The text of an exported file, piece by piece; other work gets its turn after each. Returns how much it tells of. */
export type ExportText = Generator<string, number>;

/** Makes the whole text, while other work gets its turns. */
export async function makeText(text: ExportText): Promise<{ pieces: string[]; count: number }> {
  const pieces: string[] = [];
  for (;;) {
    const next = text.next();
    if (next.done) return { pieces, count: next.value };
    pieces.push(next.value);
    await setImmediate();
  }
}

/** Reading and writing so many trades holds up nobody. */
const PART_LENGTH = 250;

/** The live trades among the ids, in the order given. */
export function* tradesInParts(journal: Journal, ids: readonly number[]): Generator<StoredTrade[]> {
  for (const part of partsOf(ids, PART_LENGTH)) yield getTrades(journal, part);
}
