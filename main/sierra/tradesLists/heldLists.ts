import type { PendingImport } from '../../../shared/settings/autoImport';
import { compareText } from '../../../shared/values/compareText';
import { commonGroups } from './commonGroups';

type HeldList = Pick<PendingImport, 'path' | 'fileName' | 'modifiedAt' | 'simsLeftOut'> & {
  fingerprint: string;
  /** Its new trades, each by a number that it has in every list. */
  trades: readonly number[];
};

export type HeldLists = {
  /** Holds a list, in the place of an earlier one at its path; `newTrades` are its trades' keys. */
  hold(list: Omit<HeldList, 'trades'>, newTrades: readonly string[]): void;
  /** Answers the list that was held at the path. */
  release(path: string): HeldList | undefined;
  /** Grows with every list that is held or released. */
  changes(): number;
  /** Oldest first. */
  pending(): PendingImport[];
};

/** The saved Trades lists that wait for the trader's answer. */
export function heldLists(): HeldLists {
  const held = new Map<string, HeldList>();
  // Lists saved day after day share most of their trades: each key is kept once.
  const numbers = new Map<string, number>();
  let changes = 0;

  const numberOf = (key: string) => {
    const number = numbers.get(key) ?? numbers.size;
    numbers.set(key, number);
    return number;
  };

  return {
    hold(list, newTrades) {
      changes += 1;
      held.set(list.path, { ...list, trades: newTrades.map(numberOf) });
    },
    release(path) {
      const list = held.get(path);
      if (held.delete(path)) changes += 1;
      if (held.size === 0) numbers.clear();
      return list;
    },
    changes: () => changes,
    pending() {
      const lists = [...held.values()].sort((a, b) => compareText(a.modifiedAt, b.modifiedAt));
      const groups = commonGroups(lists.map(({ trades }) => trades));
      return lists.map(({ path, fileName, modifiedAt, simsLeftOut, trades }, index) => ({
        path,
        fileName,
        modifiedAt,
        newTrades: trades.length,
        simsLeftOut,
        groups: groups[index] ?? [],
      }));
    },
  };
}
