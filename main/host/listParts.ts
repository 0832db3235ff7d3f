import { setImmediate } from 'node:timers/promises';

const PART_LENGTH = 2500;

type ListParts = {
  /** Keeps the list as it is now, and answers the numbers that its parts go by. */
  keep(list: readonly unknown[]): number[];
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
  const parts = new Map<number, unknown[]>();
  let lastNumber = 0;
  let turn = Promise.resolve();

  return {
    keep(list) {
      const numbers: number[] = [];
      for (let start = 0; start < list.length; start += PART_LENGTH) {
        lastNumber += 1;
        parts.set(lastNumber, list.slice(start, start + PART_LENGTH));
        numbers.push(lastNumber);
      }
      return numbers;
    },
    async take(number) {
      // One in each turn of the event loop: the part before it leaves meanwhile, and other requests get through.
      turn = turn.then(() => setImmediate());
      await turn;
      const part = parts.get(number);
      if (part === undefined) throw new Error(`Unknown part ${number}`);
      parts.delete(number);
      return part;
    },
    clear: () => parts.clear(),
  };
}
