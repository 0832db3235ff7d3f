import type { FilledGaps, JournalJsonSummary } from '../../../shared/settings/media';
import { marketRoot, microOf } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { entryWindow } from '../../store/matching/entryWindow';
import { findStored } from '../../store/matching/findStored';
import { isSameProduct } from '../../store/matching/sameTrade';
import type { JournalJsonFile } from './journalJsonFile';
import { matchTrades } from './matchTrades';
import { settableStrategies } from './strategySetter';

/**
 * What the journal knows of an entry's trade, and what of the entry would fill a gap in it. The file may hold a trade twice
 * that the journal has once: the second is a repeated one, which isn't added.
 */
export type EntryStatus =
  { kind: 'new' | 'repeated' | 'deleted' } | ({ kind: 'existing'; id: number } & Record<keyof FilledGaps, boolean>);

type JournalJsonPlan = {
  /** In the order of the file. */
  statuses: EntryStatus[];
  gaps: FilledGaps;
  counts: Pick<
    JournalJsonSummary,
    'trades' | 'newTrades' | 'existing' | 'deleted' | 'skipped' | 'strategyCodes' | 'partial'
  >;
};

export function planJournalJson(journal: Journal, file: JournalJsonFile): JournalJsonPlan {
  const trades = file.trades.map(({ trade }) => trade);
  const found = matchTrades(journal, trades);
  const unknown = trades.filter((_, index) => !found.has(index));
  const removed = new Set(unknown.filter(removedFinder(journal)));
  const repeated = repeatedTrades(
    journal,
    unknown.filter((trade) => !removed.has(trade)),
  );
  const settable = settableStrategies(journal);
  const statuses = file.trades.map(({ trade, notes, bookmarked, strategies }, index): EntryStatus => {
    const match = found.get(index);
    if (match?.isDeleted || removed.has(trade)) return { kind: 'deleted' };
    if (match === undefined) return { kind: repeated.has(trade) ? 'repeated' : 'new' };
    // Another one of the same second may have been found, of the micro or of another size.
    const costsAsMuch = isSameProduct(trade, match) && match.quantity === trade.quantity;
    return {
      kind: 'existing',
      id: match.id,
      stops: !match.hasStop && trade.stopPrice !== null,
      targets: !match.hasTarget && (trade.targetPrice ?? null) !== null,
      commissions: costsAsMuch && !match.hasCommission && trade.commission !== 0,
      notes: !match.hasNote && notes.trim() !== '',
      bookmarks: !match.isBookmarked && bookmarked,
      strategies: settable(match.id, strategies).length > 0,
    };
  });
  const existing = statuses.filter((status) => status.kind === 'existing');
  const filled = (gap: keyof FilledGaps) => existing.filter((status) => status[gap]).length;
  return {
    statuses,
    gaps: {
      stops: filled('stops'),
      targets: filled('targets'),
      commissions: filled('commissions'),
      notes: filled('notes'),
      bookmarks: filled('bookmarks'),
      strategies: filled('strategies'),
    },
    counts: {
      trades: file.trades.length,
      newTrades: statuses.filter(({ kind }) => kind === 'new').length,
      existing: existing.length,
      deleted: statuses.filter(({ kind }) => kind === 'deleted').length,
      skipped: file.skipped,
      strategyCodes: file.strategyCodes,
      partial: file.partial,
    },
  };
}

/** Those of the trades that the journal would take for some that it has. */
function repeatedTrades(journal: Journal, trades: readonly ImportedTrade[]): ReadonlySet<ImportedTrade> {
  const { stored } = findStored(journal, trades, 'export');
  return new Set(trades.filter((_, index) => stored.has(index)));
}

/** Whether the trader once removed the trade for good. */
function removedFinder(journal: Journal): (trade: ImportedTrade) => boolean {
  const removed = journal.prepare<[string, string, string, string, string, string, string]>(
    `SELECT 1 FROM removed_trades
     WHERE account = ? AND direction = ? AND (symbol IN (?, ?) OR instr(trade_key, ?)) AND entry_time BETWEEN ? AND ?`,
  );
  return ({ account, direction, symbol, contract, entryTime }) => {
    const market = marketRoot(symbol);
    const micro = microOf(market)?.root ?? market;
    return removed.get(account, direction, market, micro, `|${contract}|`, ...entryWindow(entryTime)) !== undefined;
  };
}
