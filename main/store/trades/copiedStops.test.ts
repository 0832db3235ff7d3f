/*
 * Tests that stops copied between accounts stay right whatever happened to the trades before. A
 * seeded random history of edits, removals, zone corrections, raw updates and reopened connections
 * runs on a database file, and each round ends with saveTrades. The copies must then equal those
 * that fillCopiedStops works out from nothing. A second test uses the size of the write-ahead log
 * to show that a repeated batch writes nothing.
 */
import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { seededRandom } from '../../../shared/values/seededRandom';
import { type Journal, openDatabase } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { importedTrade } from '../testJournal';
import { applyZoneCorrection, planZoneCorrection } from '../zoneCorrection/correctZone';
import { doubtAllEntries } from './changedEntries';
import { fillCopiedStops } from './copiedStops';
import { deleteTrades, purgeTrades } from './deletedTrades';
import { addTrade, editTrade, resetTradeEdits } from './handEntry';
import { saveTrades } from './saveTrades';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

const copiesIn = (journal: Journal) =>
  journal
    .prepare(`SELECT id, copied_stop, copied_stop_account FROM trades
      WHERE imported_stop IS NULL AND copied_stop IS NOT NULL ORDER BY id`)
    .raw()
    .all();

/** What the copies would be, worked out anew for the whole journal; it stays as it was. */
function copiesAnew(journal: Journal): unknown[] {
  journal.exec('BEGIN; UPDATE trades SET copied_stop = NULL, copied_stop_account = NULL');
  // fillCopiedStops looks only around entry times noted as changed, so the cleared copies could
  // stay empty without this.
  doubtAllEntries(journal);
  fillCopiedStops(journal);
  const copies = copiesIn(journal);
  journal.exec('ROLLBACK');
  return copies;
}

/** What a copy hangs on; whatever writes one of them alone must be noticed, too. */
const VALUES = {
  platform: ['sierra-chart', 'manual'],
  account: ['A', 'B', 'C', 'D'],
  symbol: ['ES', 'unknown'],
  contract: ['ESU4', 'ESZ4'],
  direction: ['long', 'short'],
  entry_time: [
    '2024-06-03T07:30:00',
    '2024-06-03T07:29:59.900',
    '2024-06-03T07:30:00.100',
    '2024-06-03T07:30:01.000',
    '2024-06-03T07:30:01.800',
    '2024-06-03T08:30:00',
    '2024-06-03T08:30:30.500',
    '2024-06-03T08:30:31',
  ],
  entry_price: [5000, 5000.25, 5001],
  imported_stop: [null, null, 4990, 4980],
};

it('copies stops after any history as if all of them were copied anew', () => {
  const path = join(folder, 'kestrune.db');
  const random = seededRandom(1);
  const pick = <T>(items: readonly T[]): T => items[Math.floor(random() * items.length)] as T;
  const open = () => {
    const opened = openDatabase(path);
    opened.pragma('synchronous = OFF');
    return opened;
  };
  let journal = open();
  const idsIn = () => journal.prepare<[], number>('SELECT id FROM trades ORDER BY id').pluck().all();
  // With no trades left, pick gives undefined and the id falls back to 0.
  const anyId = () => pick(idsIn()) ?? 0;
  // The times lie around the limits of the rule: 07:29:59.900 and 07:30:00.100 are 200 ms apart
  // but in different minutes, while 07:30:01.800 is too far from 07:30:00 (1800 ms) yet near
  // enough to 07:30:01 (800 ms).
  const anyTrade = () =>
    importedTrade({
      account: pick(VALUES.account),
      entryTime: pick(VALUES.entry_time),
      entryPrice: pick(VALUES.entry_price),
      stopPrice: pick(VALUES.imported_stop),
    });
  const anyDraft = () => ({ ...anyTrade(), symbol: 'ESU4', grossPnl: null, maxOpenProfit: null, maxOpenLoss: null });
  const removeTrades = (ids: number[]) => {
    // purgeTrades removes only what is in the bin already, so this comes first. Its false leaves
    // no memory that would keep the same trade out later.
    deleteTrades(journal, ids);
    purgeTrades(journal, ids, false);
  };
  const correctZone = (platformZone: string) =>
    applyZoneCorrection(journal, planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone }));
  const changeOneValue = () => {
    const [column, values] = pick(Object.entries(VALUES));
    journal.prepare(`UPDATE trades SET ${column} = ? WHERE id = ?`).run(pick<string | number | null>(values), anyId());
  };
  const changes: (() => unknown)[] = [
    () => addTrade(journal, anyDraft(), null),
    () => editTrade(journal, anyId(), anyDraft()),
    () => resetTradeEdits(journal, anyId()),
    () => removeTrades([anyId(), anyId()]),
    () => removeTrades(idsIn().slice(-1)),
    () => correctZone(pick(['Etc/GMT-1', 'UTC', 'Etc/GMT+1'])),
    () => {
      // Temporary tables and triggers end with the connection, so changes on both sides of this
      // must still be noticed.
      journal.close();
      journal = open();
    },
  ];

  const seen = new Set<string>();
  for (let round = 0; round < 500; round += 1) {
    for (let count = Math.floor(random() * 3); count > 0; count -= 1) pick(changes)();
    changeOneValue();
    const study = random() < 0.5;
    // Source ids repeat every 20 rounds: round 23 brings 7|x3 again, as round 3 may have done, so
    // a study trade can meet its stored self.
    saveTrades(journal, [{ ...anyTrade(), sourceId: study ? `7|x${round % 20}` : '' }], study ? STUDY_SOURCE : 'a.txt');
    const copies = copiesIn(journal);
    expect(copies).toEqual(copiesAnew(journal));
    seen.add(JSON.stringify(copies));
  }
  // Guards the comparison above from passing on copies that are empty or hardly ever change.
  expect(seen.size).toBeGreaterThan(50);
  journal.close();
});

it('writes nothing for a batch that the journal has already', () => {
  const path = join(folder, 'kestrune.db');
  const journal = openDatabase(path);
  // Pages that are written get appended to this log. The connection stays open between the two
  // readings, as closing the last one would normally remove the log.
  const written = () => statSync(`${path}-wal`).size;
  const save = () => saveTrades(journal, [importedTrade()], 'trades.txt');
  save();
  const before = written();
  save();
  expect(written()).toBe(before);
  journal.close();
});
