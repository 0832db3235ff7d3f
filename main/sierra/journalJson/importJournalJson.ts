import type { FilledGaps } from '../../../shared/settings/media';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import { commissionFiller } from '../../store/accounts/commissionRater';
import type { Journal } from '../../store/database';
import { inTransaction } from '../../store/transaction';
import { saveImport } from '../saveImport';
import type { JournalJsonFile } from './journalJsonFile';
import { type EntryStatus, planJournalJson } from './planJournalJson';
import { strategySetter } from './strategySetter';

type SavedJournalJson = {
  added: number;
  inBin: number;
  gaps: FilledGaps;
  addedIds: number[];
  /** The trade of each entry, in the order of the file; nothing for one that stays out of the journal. */
  tradeIds: (number | undefined)[];
};

/** Adds the file's new trades and fills what those in the journal lack; a failure leaves the journal as it was. */
export function importJournalJson(journal: Journal, file: JournalJsonFile, sourceFile: string): SavedJournalJson {
  return inTransaction(journal, () => {
    const entries = file.trades;
    const { statuses, gaps } = planJournalJson(journal, file);
    // Before the batch is saved, which copies stops between accounts.
    fillFigures(journal, entries, statuses);
    // With the repeated ones, by which the journal tells the others of their second apart.
    const newTrades = entries
      .filter((_, index) => ['new', 'repeated'].includes(statuses[index]?.kind ?? ''))
      .map(({ trade }) => trade);
    const saved = saveImport(journal, newTrades, sourceFile, false);

    const takeNewId = newIdFinder(journal, saved.importedAt);
    const tradeIds = entries.map(({ trade }, index) => {
      const status = statuses[index];
      if (status?.kind === 'new') return takeNewId(trade);
      return status?.kind === 'existing' ? status.id : undefined;
    });
    const setNote = journal.prepare("UPDATE trades SET journal_note = ? WHERE id = ? AND journal_note = ''");
    const bookmark = journal.prepare('UPDATE trades SET bookmarked = 1 WHERE id = ?');
    const setStrategies = strategySetter(journal);
    for (const [index, { notes, bookmarked, strategies }] of entries.entries()) {
      const id = tradeIds[index];
      if (id === undefined) continue;
      if (notes.trim() !== '') setNote.run(notes.trim(), id);
      if (bookmarked) bookmark.run(id);
      setStrategies(id, strategies);
    }
    return { added: saved.added, inBin: saved.inBin, gaps, addedIds: saved.addedIds, tradeIds };
  });
}

function fillFigures(journal: Journal, entries: JournalJsonFile['trades'], statuses: readonly EntryStatus[]): void {
  const setStop = journal.prepare('UPDATE trades SET imported_stop = ? WHERE id = ?');
  const setTarget = journal.prepare('UPDATE trades SET imported_target = ? WHERE id = ?');
  const fillCommission = commissionFiller(journal);
  for (const [index, { trade }] of entries.entries()) {
    const status = statuses[index];
    if (status?.kind !== 'existing') continue;
    if (status.stops) setStop.run(trade.stopPrice, status.id);
    if (status.targets) setTarget.run(trade.targetPrice, status.id);
    if (status.commissions) fillCommission({ id: status.id, commission: 0 }, trade.commission);
  }
}

type BatchRow = { id: number } & Pick<
  ImportedTrade,
  'account' | 'contract' | 'direction' | 'entryTime' | 'entryPrice' | 'exitPrice'
>;

/** Finds the rows of a saved batch by their trades, each only once. */
function newIdFinder(journal: Journal, importedAt: string): (trade: ImportedTrade) => number | undefined {
  const keyOf = ({ direction, entryTime, entryPrice, exitPrice, contract, account }: Omit<BatchRow, 'id'>) =>
    `${direction}|${entryTime}|${entryPrice}|${exitPrice}|${contract}|${account}`;
  const batch = journal.prepare<[string], BatchRow>(
    `SELECT id, account, contract, direction, entry_time AS entryTime, entry_price AS entryPrice,
      exit_price AS exitPrice
     FROM trades WHERE imported_at = ? ORDER BY id`,
  );
  const rows = groupBy(batch.iterate(importedAt), keyOf);
  return (trade) => rows.get(keyOf(trade))?.shift()?.id;
}
