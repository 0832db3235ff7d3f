import type { JournalJsonSummary } from '../../../shared/settings/media';
import { marketRoot, microOf } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { entryWindow } from '../../store/matching/sameTrade';
import type { JournalJsonFile } from './journalJsonFile';
import { matchTrades } from './matchTrades';

/** What the journal knows of an entry's trade, and which prices of the entry would fill a gap in it. */
export type EntryStatus =
  { kind: 'new' } | { kind: 'deleted' } | { kind: 'existing'; id: number; stop: boolean; target: boolean };

type JournalJsonPlan = {
  /** In the order of the file. */
  statuses: EntryStatus[];
  counts: Pick<
    JournalJsonSummary,
    'trades' | 'newTrades' | 'existing' | 'deleted' | 'stops' | 'targets' | 'skipped' | 'strategyCodes' | 'partial'
  >;
};

export function planJournalJson(journal: Journal, file: JournalJsonFile): JournalJsonPlan {
  const trades = file.trades.map(({ trade }) => trade);
  const found = matchTrades(journal, trades);
  const isRemoved = removedFinder(journal);
  const statuses = trades.map((trade, index): EntryStatus => {
    const match = found.get(index);
    if (match === undefined) return { kind: isRemoved(trade) ? 'deleted' : 'new' };
    if (match.isDeleted) return { kind: 'deleted' };
    return {
      kind: 'existing',
      id: match.id,
      stop: !match.hasStop && trade.stopPrice !== null,
      target: !match.hasTarget && (trade.targetPrice ?? null) !== null,
    };
  });
  const existing = statuses.filter((status) => status.kind === 'existing');
  return {
    statuses,
    counts: {
      trades: file.trades.length,
      newTrades: statuses.filter(({ kind }) => kind === 'new').length,
      existing: existing.length,
      deleted: statuses.filter(({ kind }) => kind === 'deleted').length,
      stops: existing.filter(({ stop }) => stop).length,
      targets: existing.filter(({ target }) => target).length,
      skipped: file.skipped,
      strategyCodes: file.strategyCodes,
      partial: file.partial,
    },
  };
}

/** Whether the trader once removed the trade for good. */
function removedFinder(journal: Journal): (trade: ImportedTrade) => boolean {
  const removed = journal.prepare<[string, string, string, string, string, string]>(
    `SELECT 1 FROM removed_trades
     WHERE account = ? AND direction = ? AND symbol IN (?, ?) AND entry_time BETWEEN ? AND ?`,
  );
  return ({ account, direction, symbol, entryTime }) => {
    const market = marketRoot(symbol);
    const micro = microOf(market)?.root ?? market;
    return removed.get(account, direction, market, micro, ...entryWindow(entryTime)) !== undefined;
  };
}
