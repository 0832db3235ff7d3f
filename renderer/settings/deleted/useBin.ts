import { useState } from 'react';
import type { Loaded } from '../../kit/background/useLoaded';

type BinActions<Entry> = {
  /** Brings entries back; answers what kept some of them in the bin, in words for the trader. */
  restore: (entries: readonly Entry[]) => Promise<string | null>;
  /** Removes entries for good. */
  purge: (entries: readonly Entry[]) => Promise<unknown>;
};

export type Bin<Entry> = {
  list: Loaded<Entry[]>;
  restore: (entries: readonly Entry[]) => Promise<void>;
  /** The entries that are removed for good once the trader says so. */
  asked: readonly Entry[] | null;
  ask: (entries: readonly Entry[] | null) => void;
  purgeAsked: () => Promise<void>;
  problem: string | null;
};

/** One kind of deleted things: brought back at once, removed for good only after a question. */
export function useBin<Entry>(list: Loaded<Entry[]>, { restore, purge }: BinActions<Entry>): Bin<Entry> {
  const [asked, ask] = useState<readonly Entry[] | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  return {
    list,
    async restore(entries) {
      setProblem(await restore(entries));
      list.reload();
    },
    asked,
    ask,
    async purgeAsked() {
      if (asked === null) return;
      ask(null);
      await purge(asked);
      list.reload();
    },
    problem,
  };
}
