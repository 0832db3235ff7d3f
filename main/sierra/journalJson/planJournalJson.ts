import type { JournalJsonSummary } from '../../../shared/settings/media';
import { microOf } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { entryWindow } from '../../store/sameTrade';
import { marketRoot } from '../folderShots/folderShot';
import type { JournalJsonFile } from './journalJsonFile';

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
  const match = matcher(journal);
  const used = new Set<number>();
  const statuses = file.trades.map(({ trade }) => match(trade, used));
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

type Candidate = { id: number; symbol: string; isDeleted: number; hasStop: number; hasTarget: number };

/** `used` holds the journal's trades that earlier entries of the file stand for. */
function matcher(journal: Journal): (trade: ImportedTrade, used: Set<number>) => EntryStatus {
  const candidates = journal.prepare<[string, string, string, string], Candidate>(
    `SELECT id, symbol, deleted_at IS NOT NULL AS isDeleted,
       coalesce(stop_override, imported_stop) IS NOT NULL AS hasStop,
       coalesce(target_override, imported_target) IS NOT NULL AS hasTarget
     FROM trades WHERE account = ? AND direction = ? AND entry_time BETWEEN ? AND ?
     ORDER BY isDeleted, id`,
  );
  const removed = journal.prepare<[string, string, string, string, string, string]>(
    `SELECT 1 FROM removed_trades
     WHERE account = ? AND direction = ? AND symbol IN (?, ?) AND entry_time BETWEEN ? AND ?`,
  );
  return ({ account, direction, symbol, entryTime, stopPrice, targetPrice }, used) => {
    const window = entryWindow(entryTime);
    const market = marketRoot(symbol);
    const found = candidates
      .all(account, direction, ...window)
      .find((candidate) => !used.has(candidate.id) && marketRoot(candidate.symbol) === market);
    if (found === undefined) {
      const micro = microOf(market)?.root ?? market;
      return { kind: removed.get(account, direction, market, micro, ...window) ? 'deleted' : 'new' };
    }
    used.add(found.id);
    if (found.isDeleted) return { kind: 'deleted' };
    return {
      kind: 'existing',
      id: found.id,
      stop: !found.hasStop && stopPrice !== null,
      target: !found.hasTarget && (targetPrice ?? null) !== null,
    };
  };
}
