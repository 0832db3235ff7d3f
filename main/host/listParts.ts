import { setImmediate } from 'node:timers/promises';
import { encode } from '../../bridge/codec';
import { partsOf } from '../../shared/values/partsOf';
import { packText } from '../platform/packText';

const PART_LENGTH = 2500;

/** The parts of a list that is long enough to be answered so, for the page to read one while the next is written. */
export function partsOfLongList(value: unknown): unknown[][] | null {
  return Array.isArray(value) && value.length > PART_LENGTH ? partsOf(value, PART_LENGTH) : null;
}

type KeptParts<Part> = {
  /** Answers the numbers that the parts go by. */
  keep(parts: readonly (Part | Promise<Part>)[]): number[];
  /** Hands a part out, once. */
  take(number: number): Promise<Part>;
  /** Drops the parts that nobody will ask for any more. */
  clear(): void;
};

/** Parts of answers that wait for the page to fetch them. */
export function keptParts<Part>(): KeptParts<Part> {
  const kept = new Map<number, Part | Promise<Part>>();
  let lastNumber = 0;
  const inTurn = takingTurns();
  return {
    keep: (parts) =>
      parts.map((part) => {
        lastNumber += 1;
        kept.set(lastNumber, part);
        return lastNumber;
      }),
    async take(number) {
      // Taken before its turn comes: the page may be loaded anew meanwhile, and only what nobody asked for is dropped.
      const part = kept.get(number);
      if (part === undefined) throw new Error(`Unknown part ${number}`);
      kept.delete(number);
      await inTurn();
      return part;
    },
    clear: () => kept.clear(),
  };
}

/** Reads parts at once, one after the other, and packs each as the answer that the page will fetch. */
export function packedParts(readers: readonly (() => readonly unknown[])[]): Promise<Uint8Array>[] {
  const inTurn = takingTurns();
  const parts = readers.map((read) => inTurn().then(() => packText(encode(read()))));
  // Whoever fetches a part that couldn't be read is told.
  for (const part of parts) part.catch(() => {});
  return parts;
}

/** One in each turn of the event loop: the part before it leaves meanwhile, and other requests get through. */
function takingTurns(): () => Promise<void> {
  let turn = Promise.resolve();
  return () => {
    turn = turn.then(() => setImmediate());
    return turn;
  };
}
