import { IPC_CHANNELS } from '../../../bridge/channels';
import { NEWER_JOURNAL } from '../../../shared/trades/newerJournal';
import { isWholeNumber } from '../../../shared/values/checks';
import { partsOf } from '../../../shared/values/partsOf';
import { isNewer, type Journal } from '../../store/database';
import { changedTrades } from '../../store/trades/changedTrades';
import { getTrades, listTradeIds } from '../../store/trades/trades';
import { keptParts, packedParts } from '../listParts';
import type { Services } from '../services';

/** Reading so few at a time leaves little to the garbage collector, and takes half as long as reading all at once. */
const PART_LENGTH = 1000;

/** What the page's list of trades is kept in step by. */
export function registerTradeListHandlers({ journal, handle }: Pick<Services, 'journal' | 'handle'>): void {
  const kept = keptParts<Uint8Array>();

  handle(IPC_CHANNELS.listTrades, (since) =>
    explained(journal, () => {
      if (typeof since !== 'string') throw new Error('Invalid mark');
      const { mark, ids } = changedTrades(journal, since);
      const parts = partsOf(ids ?? listTradeIds(journal), PART_LENGTH);
      const [only = []] = parts;
      if (parts.length <= 1) return { mark, ids, trades: getTrades(journal, only), more: [] };
      // What is still there was for a page that is gone.
      if (ids === null) kept.clear();
      const readers = parts.map((part) => () => explained(journal, () => getTrades(journal, part)));
      return { mark, ids, trades: [], more: kept.keep(packedParts(readers)) };
    }),
  );

  handle(IPC_CHANNELS.listMoreTrades, (part) => {
    if (!isWholeNumber(part)) throw new Error('Invalid part');
    return kept.take(part);
  });
}

function explained<Result>(journal: Journal, read: () => Result): Result {
  try {
    return read();
  } catch (cause) {
    throw isNewer(journal) ? new Error(NEWER_JOURNAL, { cause }) : cause;
  }
}
