import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { importSierraFile } from '../main/sierra/tradesLists/importTradesList';
import { type Journal, openDatabase } from '../main/store/database';
import { markSetupDone } from '../main/store/settings';
import { addTag, addTagGroup } from '../main/store/tags/tagCommands';
import { inTransaction } from '../main/store/transaction';
import type { ImportedTrade } from '../shared/trades/trade';
import { makeTrades } from './makeTrades';
import { tradesListText } from './tradesListText';

const TRADES = 50_000;
export const ACCOUNTS = 60;
/** It holds a tenth of the trades, as the one that a trader keeps beside many evaluations. */
export const MAIN_ACCOUNT = 'Main';
const LISTS = 14;
const ITEMS = 5;

/** The trades of ten years, first trade first, in as many accounts as a trader of prop firms has had. */
export function tenYearsOfTrades(count = TRADES): ImportedTrade[] {
  return makeTrades(count).map((trade, place) => ({
    ...trade,
    account: place % 10 === 0 ? MAIN_ACCOUNT : `Eval-${place % (ACCOUNTS - 1)}`,
  }));
}

/** Makes the journal of such a trader in the folder's `data`, as the program opens it. */
export function makeTenYears(folder: string, trades = TRADES): void {
  const list = join(folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(tenYearsOfTrades(trades)));
  mkdirSync(join(folder, 'data'));
  const journal = openDatabase(join(folder, 'data', 'kestrune.db'));
  importSierraFile(journal, list, { freeFiles() {}, onAdded() {}, onChanged() {} });
  addRecords(journal);
  markSetupDone(journal);
  journal.close();
}

/**
 * Leaves on a journal's trades what a trader does in ten years. On 50,000 of them these are 620,000 tags, 45,000 risks,
 * 20,000 notes, 75,000 values and the records of 12,000 screenshots.
 */
export function addRecords(journal: Journal): void {
  inTransaction(journal, () => {
    const lists = Array.from({ length: LISTS }, (_, list) => {
      const group = addTagGroup(journal, `List ${list + 1}`);
      return Array.from({ length: ITEMS }, (_, item) => addTag(journal, group, `Item ${list + 1}.${item + 1}`));
    });
    const tag = journal.prepare('INSERT INTO trade_tags (trade_id, tag_id) VALUES (?, ?)');
    const value = journal.prepare('INSERT INTO trade_values (trade_id, name, value) VALUES (?, ?, ?)');
    const note = journal.prepare('UPDATE trades SET journal_note = ? WHERE id = ?');
    const risk = journal.prepare('UPDATE trades SET risk_override = ? WHERE id = ?');
    const shot = journal.prepare(`INSERT INTO screenshots (trade_id, file_name, captured_at, position, added_at)
      VALUES (?, ?, '2025-01-01T00:00:00', 1, '2025-01-01T00:00:00.000Z')`);

    const ids = journal.prepare<[], number>('SELECT id FROM trades ORDER BY id').pluck().all();
    ids.forEach((id, place) => {
      const tags = place % 5 === 0 ? LISTS : LISTS - 2;
      for (const [list, items] of lists.slice(0, tags).entries()) tag.run(id, items[(place * 7 + list * 3) % ITEMS]);
      if (place % 2 === 0) {
        for (const [row, name] of ['ATR', 'RSI', 'VIX'].entries()) value.run(id, name, ((place + row) % 1000) / 10);
      }
      if (place % 10 > 0) risk.run(100 + 50 * (place % 7), id);
      if (place % 5 < 2) note.run('Waited for the pullback and took it at the level.', id);
      if (place % 25 < 6) shot.run(id, `trade_${id}_ks${String(place).padStart(8, '0')}.png`);
    });
  });
}
