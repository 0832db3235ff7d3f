import { encode } from '../../bridge/codec';
import { packText } from '../platform/packText';
import { takingTurns } from './listParts';

/** Parts of a list, each read when its function is called. */
export type PartReaders = readonly (() => readonly unknown[])[];

type ListsAhead = {
  /** Makes the parts of a list ready, one after the other. They hold as long as `state` is what it was before. */
  prepare(channel: string, read: () => PartReaders, state: () => string): void;
  /** What is ready, or will soon be, for a request. */
  partsFor(channel: string): readonly Promise<Uint8Array>[] | undefined;
  /** Whether it holds. It is for one request alone, and gone with this question. */
  takeUp(channel: string): boolean;
  clear(): void;
};

/** Lists that are made ready before the page can ask for them. */
export function createListsAhead(): ListsAhead {
  const lists = new Map<string, { parts: readonly Promise<Uint8Array>[]; isCurrent: () => boolean }>();
  return {
    prepare(channel, read, state) {
      try {
        const before = state();
        lists.set(channel, { parts: packed(read()), isCurrent: () => state() === before });
      } catch {
        // The page's own request will fail alike, and tell.
      }
    },
    partsFor: (channel) => lists.get(channel)?.parts,
    takeUp(channel) {
      const list = lists.get(channel);
      lists.delete(channel);
      return list?.isCurrent() ?? false;
    },
    clear: () => lists.clear(),
  };
}

function packed(readers: PartReaders): Promise<Uint8Array>[] {
  const inTurn = takingTurns();
  const parts = readers.map((read) => inTurn().then(() => packText(encode(read()))));
  for (const part of parts) part.catch(() => {});
  return parts;
}
