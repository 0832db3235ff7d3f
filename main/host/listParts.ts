import { setImmediate } from 'node:timers/promises';
import { partsOf } from '../../shared/values/partsOf';

const PART_LENGTH = 2500;

type ListParts = {
  /** Keeps the list as it is now, and answers the numbers that its parts go by. */
  keep(list: readonly unknown[]): number[];
  /** Keeps parts that are ready. */
  keepParts(parts: readonly unknown[]): number[];
  /** Hands a part out, once. */
  take(number: number): Promise<unknown>;
  /** Drops the parts that nobody will ask for any more. */
  clear(): void;
};

/** True for a list that is worth answering in parts. */
export function isLongList(value: unknown): value is unknown[] {
  return Array.isArray(value) && value.length > PART_LENGTH;
}

/** Long lists that the page fetches part by part, so that it reads one while the next is written. */
export function createListParts(): ListParts {
  const kept = new Map<number, unknown>();
  let lastNumber = 0;
  const inTurn = takingTurns();

  function keepParts(parts: readonly unknown[]): number[] {
    return parts.map((part) => {
      lastNumber += 1;
      kept.set(lastNumber, part);
      return lastNumber;
    });
  }

  return {
    keep: (list) => keepParts(partsOf(list, PART_LENGTH)),
    keepParts,
    async take(number) {
      await inTurn();
      if (!kept.has(number)) throw new Error(`Unknown part ${number}`);
      const part = kept.get(number);
      kept.delete(number);
      return part;
    },
    clear: () => kept.clear(),
  };
}

/** One in each turn of the event loop: the part before it leaves meanwhile, and other requests get through. */
export function takingTurns(): () => Promise<void> {
  let turn = Promise.resolve();
  return () => {
    turn = turn.then(() => setImmediate());
    return turn;
  };
}
