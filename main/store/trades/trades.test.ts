/*
 * Runs the reading and journal-writing functions against a real test journal, so the SQL, the row
 * conversion and the fallbacks are checked together. Each test saves trades through the normal
 * helpers, then often bends columns by direct SQL to reach states that the helpers don't offer.
 * What comes out is compared with whole objects or lists, which pins down order and fallback
 * values as well as content.
 */
import { beforeEach, expect, it } from 'vitest';
import type { JournalChanges } from '../../../shared/trades/trade';
import { renameAccount, setAccountSim } from '../accounts/accounts';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { writeSetting } from '../settings';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { deleteTrades } from './deletedTrades';
import { appendJournalNote, updateJournalFields } from './journalFields';
import { getTrade, getTrades, listTradeIds, listTrades } from './trades';

let journal: Journal;
// Runs before every row of the it.each tables too, so a test may count on the trades it saved
// itself being the ones there.
beforeEach(() => {
  journal = openTestJournal();
});

it('lists live trades latest first and reads chosen ones in the order asked for', () => {
  const [early, late] = ['2024-06-03T09:30:00', '2024-06-04T09:30:00'];
  const first = saveTestTrade(journal, { entryTime: late, quantity: 1 });
  const second = saveTestTrade(journal, { entryTime: early });
  const third = saveTestTrade(journal, { entryTime: late, quantity: 2 });
  const deleted = saveTestTrade(journal);
  deleteTrades(journal, [deleted]);
  // The first and third trades share an entry time, so this also pins the tie: the later record
  // comes first.
  expect(listTrades(journal).map(({ id }) => id)).toEqual([third, first, second]);
  expect(listTradeIds(journal)).toEqual([third, second, first]);
  // Neither the unknown id 999 nor the deleted trade leaves a gap in the result.
  expect(getTrades(journal, [second, 999, deleted, third]).map(({ id }) => id)).toEqual([second, third]);
});

it('gathers what belongs to a trade', () => {
  const id = saveTestTrade(journal, { isSim: false });
  const other = saveTestTrade(journal);
  renameAccount(journal, 'Sim1', 'Practice');
  setAccountSim(journal, 'Sim1', true);
  // Tag 7 is deleted, one of two screenshots is deleted and one value belongs to the other trade:
  // none of these may show up below. The value rsi goes in before ATR, so the expected order can't
  // come from insertion.
  journal.exec(`INSERT INTO trade_tags VALUES (${id}, 1, NULL), (${id}, 4, 2.5), (${id}, 7, NULL);
    UPDATE tags SET deleted_at = '2024' WHERE id = 7;
    INSERT INTO trade_values VALUES (${id}, 'rsi', 60), (${id}, 'ATR', 4), (${other}, 'ATR', 5);
    INSERT INTO screenshots (trade_id, file_name, captured_at, position, added_at, deleted_at)
      VALUES (${id}, 'a', '', 1, '', NULL), (${id}, 'b', '', 2, '', '2024');
    UPDATE trades SET post_ticks = 8, post_end = 'cap', post_until = '2024-06-03T10:00:00.000Z' WHERE id = ${id}`);
  const trade = getTrade(journal, id);
  // Only ticks, end and until were written for the time after the exit, so bestPrice falls back to
  // the exit price 5001, and dollars and seconds to 0.
  expect(trade).toMatchObject({
    accountName: 'Practice',
    isSim: true,
    screenshotCount: 1,
    values: [
      { name: 'ATR', value: 4 },
      { name: 'rsi', value: 60 },
    ],
    postExit: { bestPrice: 5001, ticks: 8, dollars: 0, secondsToBest: 0, end: 'cap', until: 1717408800000 },
  });
  expect(trade?.tags.map(({ tagId, score }) => [tagId, score])).toEqual([
    [1, null],
    [4, 2.5],
  ]);
  expect(listTrades(journal).find((listed) => listed.id === id)).toEqual(trade);
});

// A trade's own choice beats the setting. In the fifth row price is chosen but has no MFE, so the
// imported 50 shows; in the last the study's trade shows 80 although the setting says import.
it.each([
  { setting: 'import', choice: null, mfe: 80, shown: 50 },
  { setting: 'price', choice: null, mfe: 80, shown: 80 },
  { setting: 'price', choice: 'import', mfe: 80, shown: 50 },
  { setting: 'import', choice: 'price', mfe: 80, shown: 80 },
  { setting: 'price', choice: 'price', mfe: null, shown: 50 },
  { setting: 'import', choice: null, mfe: 80, shown: 80, from: STUDY_SOURCE },
])('shows the MFE of $setting, with $choice chosen for the trade: $shown', ({ setting, choice, mfe, shown, from }) => {
  const id = saveTestTrade(journal, { maxOpenProfit: 50 }, from);
  writeSetting(journal, 'excursions', { source: setting });
  // Needs no WHERE, as the journal holds this one trade.
  journal.prepare('UPDATE trades SET price_mfe = ?, price_mae = -5, excursion_choice = ?').run(mfe, choice);
  expect(getTrade(journal, id)).toMatchObject({
    maxOpenProfit: shown,
    importedMaxOpenProfit: 50,
    excursionSource: shown === 80 ? 'price' : 'import',
    hasImportedExcursion: from !== STUDY_SOURCE,
  });
});

it('writes the fields of the trader and falls back to the imported ones', () => {
  const id = saveTestTrade(journal, { stopPrice: 4990, targetPrice: 5020, commission: 4 });
  // Required makes the compiler ask for a value here as soon as JournalChanges gains a field. The
  // commission of 0 matters: it must win over the imported 4 and not count as absent.
  const changes: Required<JournalChanges> = {
    journalNote: 'Held too long',
    bookmarked: true,
    stopOverride: 4995,
    targetOverride: 5010,
    riskOverride: 300,
    commissionOverride: 0,
  };
  expect(updateJournalFields(journal, id, changes)).toMatchObject({
    ...changes,
    stopPrice: 4995,
    targetPrice: 5010,
    commission: 0,
  });
  // Null takes an override away, so the imported 4990, 5020 and 4 return, while undefined leaves
  // the field alone and the risk stays 300.
  const cleared = { stopOverride: null, targetOverride: null, commissionOverride: null };
  expect(updateJournalFields(journal, id, { ...cleared, riskOverride: undefined })).toMatchObject({
    bookmarked: true,
    riskOverride: 300,
    stopPrice: 4990,
    targetPrice: 5020,
    commission: 4,
  });
  deleteTrades(journal, [id]);
  expect(updateJournalFields(journal, id, { journalNote: 'Late' })).toBeUndefined();
});

it('adds a paragraph to the notes of many trades', () => {
  const [empty, noted, other] = [saveTestTrade(journal), saveTestTrade(journal), saveTestTrade(journal)];
  updateJournalFields(journal, noted, { journalNote: 'Early' });
  appendJournalNote(journal, [empty, noted, 999], ' FOMC day\n');
  // Text that is blank once trimmed adds nothing, not even an empty paragraph.
  appendJournalNote(journal, [empty], ' \n ');
  expect(getTrades(journal, [empty, noted, other]).map(({ journalNote }) => journalNote)).toEqual([
    'FOMC day',
    'Early\n\nFOMC day',
    '',
  ]);
});

// An unreadable entry time falls back to the exit time, 09:35; when both ends are out of reach,
// the time of import stands in.
it.each([
  { name: 'exits that can’t be read', damage: `exits_json = '[{'`, entry: '2024-06-03T09:30:00' },
  { name: 'an exit without a price', damage: `exits_json = '[{"quantity":1}]'`, entry: '2024-06-03T09:30:00' },
  { name: 'no valid entry time', damage: `entry_time = '2024-02-30T09:30:00'`, entry: '2024-06-03T09:35:00' },
  {
    name: 'times ages away',
    damage: `entry_time = '9999-01-01T09:30:00', exit_time = '9999-01-01T09:35:00'`,
    entry: '2024-07-01T12:00:00',
  },
])('shows a trade with $name, at a time that pages can work with', ({ damage, entry }) => {
  const sound = saveTestTrade(journal);
  const id = saveTestTrade(journal, {
    entryTime: '2024-06-03T09:30:00',
    exitTime: '2024-06-03T09:35:00',
    exitPrice: 5001,
  });
  journal.prepare(`UPDATE trades SET ${damage}, imported_at = '2024-07-01T12:00:00.000Z' WHERE id = ?`).run(id);
  expect(listTrades(journal).map((trade) => trade.id)).toContain(sound);
  const trade = getTrade(journal, id);
  expect(trade?.entryTime).toBe(entry);
  // The list of exits is replaced as a whole by one exit with the trade's own quantity and exit
  // price.
  expect(trade?.exits).toMatchObject([{ quantity: 1, price: 5001 }]);
});
