/*
 * Runs Trades list imports end to end against a real in-memory journal. A test writes
 * tab-separated rows into a temporary folder, imports that file and then checks the returned
 * summary, the stored trades or the calls that reach `after`. Journal, folder and mock counts
 * start afresh for each test, so ids begin at 1 and some expectations rely on that. Several tests
 * compare `newTradeKeys`, which only predicts, with what `importSierraFile` then does to the same
 * file. Others first save trades as the companion study's or import another journal, to check that
 * both sources meet in one trade.
 */
import { appendFileSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { deleteAccount } from '../../store/accounts/accounts';
import { type Journal, openDatabase } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { addScreenshot } from '../../store/screenshots';
import { setAllowReimport, setCommissionSettings } from '../../store/settings';
import { deleteTrades, listDeletedTrades, purgeTrades } from '../../store/trades/deletedTrades';
import { updateJournalFields } from '../../store/trades/journalFields';
import { saveTrades } from '../../store/trades/saveTrades';
import { listTrades } from '../../store/trades/trades';
import { importJournalJson } from '../journalJson/importJournalJson';
import { readJournalFile } from '../journalJson/journalJsonFile';
import { importSierraFile, newTradeKeys, readTradesList } from './importTradesList';

const HEADER =
  'Symbol\tTrade Type\tEntry DateTime\tExit DateTime\tEntry Price\tExit Price\tTrade Quantity\tProfit/Loss (C)\tFlatToFlat Max Open Profit (C)\tFlatToFlat Max Open Loss (C)\tCommission (C)\tNote\tAccount';
/**
 * One contract gains one point, 5000 to 5001, for a profit of 50, so the row reads as a full-size
 * contract. `day` needs two digits to give a valid date.
 */
const row = (day: string, note = '') =>
  `ESZ5.CME\tLong\t2025-03-${day} 09:30:00\t2025-03-${day} 09:35:00\t5000\t5001\t1\t50\t75\t-25\t0\t${note}\tSim1`;

let folder: string;
let journal: Journal;
/**
 * These mocks live as long as the module, so `beforeEach` has to clear them; otherwise the call
 * counts of one test would leak into the next.
 */
const after = { freeFiles: vi.fn(), onAdded: vi.fn(), onChanged: vi.fn() };
beforeEach(() => {
  vi.clearAllMocks();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openDatabase(':memory:');
});
afterEach(() => {
  journal.close();
  rmSync(folder, { recursive: true });
});

/**
 * A second call overwrites the first file, so read a list before saving another. The empty last
 * element gives the last row its line end; a file this fresh doesn't count as finished without it.
 */
function save(rows: string[], encoding: BufferEncoding = 'utf8'): string {
  const path = join(folder, 'TradesList.txt');
  const text = [HEADER, ...rows, ''].join('\r\n');
  // Node writes no byte order mark by itself, so the UTF-16 variant gets it here.
  writeFileSync(path, encoding === 'utf16le' ? `\uFEFF${text}` : text, encoding);
  return path;
}

describe('importSierraFile', () => {
  it('stores the trades with their commissions and note tags, and hands on their ids', () => {
    // The rows list a commission of 0, so the default rate has to fill in: 2.5 for one contract.
    setCommissionSettings(journal, {
      useImported: true,
      defaultRate: 2.5,
      symbolRates: {},
      accountRates: {},
      customSymbols: [],
      presets: [],
    });
    const summary = importSierraFile(journal, save([row('04', 'Mood=Good;RSI: 63.4'), row('05')]), after);
    expect(summary).toEqual({
      fileName: 'TradesList.txt',
      tradesFound: 2,
      added: 2,
      inBin: 0,
      addedIds: [1, 2],
      duplicates: 0,
      blocked: 0,
      reimported: 0,
      simsLeftOut: [],
      openPositionsSkipped: 0,
      warnings: [],
    });
    // `listTrades` gives the newest first, while `onAdded` gets the ids in the order of the file.
    const [later, earlier] = listTrades(journal);
    expect(earlier).toMatchObject({ commission: 2.5, values: [{ name: 'RSI', value: 63.4 }], tags: [{ score: null }] });
    expect(after.onAdded).toHaveBeenCalledExactlyOnceWith([earlier?.id, later?.id]);
  });

  it('finds the same trades again in another encoding and hands on nothing more', () => {
    importSierraFile(journal, save([row('04')]), after);
    const again = importSierraFile(journal, save([row('04')], 'utf16le'), after);
    expect(again).toMatchObject({ tradesFound: 1, added: 0, duplicates: 1 });
    expect(after.onAdded).toHaveBeenCalledOnce();
  });

  // The key holds the average entry price rounded to six decimals. Were it rounded differently,
  // trades already stored under the old key would no longer be recognized and would come in twice.
  it('gives an average entry the key that earlier releases gave it', () => {
    const fill = (mark: string, price: number, quantity: number, exit: string) =>
      `ZFZ5.CBOT\tLong\t2025-03-04 09:30:00${mark}\t2025-03-04 09:35:00${exit}\t${price}\t108\t${quantity}\t0\t0\t0\t0\t\tSim1`;
    importSierraFile(journal, save([fill(' BP', 107.5078125, 12, ''), fill('', 107.515625, 1, ' EP')]), after);
    // (12 x 107.5078125 + 107.515625) / 13 = 107.50841346
    expect(journal.prepare('SELECT trade_key FROM trades').pluck().get()).toMatch(/\|13\|107\.508413$/);
  });

  // The first two cases break off inside a line. The third ends with a whole line, but its
  // position was opened with BP and no row closes it with EP.
  it.each([
    { name: 'in its last row', end: '2025-03-06 09:30:00\t2025-03-06 09:3' },
    { name: 'in its last cell', end: row('06').replace('Sim1', 'Si') },
    {
      name: 'between the exits of a position',
      end: `${row('06').replace('\t2025-03-06 09:35', ' BP\t2025-03-06 09:35')}\n`,
    },
  ])('leaves out the end of a file that is cut off $name, and says so', ({ end }) => {
    // BP and EP in the same row make this a complete position, so it has to survive whatever is
    // cut off after it.
    const path = save([row('04').replace('09:30:00', '09:30:00 BP').replace('09:35:00', '09:35:00 EP')]);
    appendFileSync(path, end);
    const { added, warnings } = importSierraFile(journal, path, after);
    expect({ added, warnings }).toEqual({ added: 1, warnings: [expect.stringContaining('cut off')] });
    expect(listTrades(journal)).toMatchObject([{ account: 'Sim1', entryTime: '2025-03-04T09:30:00' }]);
  });

  // An account that is only the beginning of a known name may itself be cut off, so its row is
  // left out and just the row before it counts. "Propeller" begins like "Prop-4471" but is no
  // beginning of it, so both rows are taken.
  it.each([
    { account: 'Prop', added: 1 }, // the beginning of the name in the rows before
    { account: 'Si', added: 1 }, // and of one that the journal has
    { account: 'Prop-4471', added: 2 },
    { account: 'Propeller', added: 2 },
  ])('takes $account for $added trades at the end of an old file without a line end', ({ account, added }) => {
    // This makes Sim1 an account of the journal, which the case "Si" needs: the file saved next
    // doesn't name Sim1 at all.
    importSierraFile(journal, save([row('03')]), after);
    const path = save([row('04').replace('Sim1', 'Prop-4471')]);
    appendFileSync(path, row('05').replace('Sim1', account));
    // A modification time of 1970 is far beyond `FINISHED_MS`, so the missing line end alone no
    // longer rules out the last row.
    utimesSync(path, 0, 0);
    expect(importSierraFile(journal, path, after)).toMatchObject({ added });
  });

  /** A trade in the bin, with a note and a screenshot. */
  function deletedTrade(path: string): number {
    // The note and the screenshot are there so that callers can see whether the deleted trade was
    // kept whole or replaced.
    importSierraFile(journal, path, after);
    const id = listTrades(journal)[0]?.id ?? 0;
    updateJournalFields(journal, id, { journalNote: 'Chased it' });
    addScreenshot(journal, { parent: { tradeId: id }, fileName: 'a.png', capturedAt: '2025-03-04T09:30:00.000Z' });
    deleteTrades(journal, [id]);
    return id;
  }

  it('brings a deleted trade back only when the trader allows it', () => {
    const path = save([row('04')]);
    deletedTrade(path);
    expect(importSierraFile(journal, path, after)).toMatchObject({ added: 0, blocked: 1, reimported: 0 });

    setAllowReimport(journal, true);
    expect(importSierraFile(journal, path, after)).toMatchObject({ added: 1, blocked: 0, reimported: 1 });
    // Only the import that replaced the deleted trade frees its screenshot; the blocked one before
    // it left the file alone.
    expect(after.freeFiles).toHaveBeenCalledExactlyOnceWith(['a.png']);
  });

  it('leaves a deleted trade in the bin when saving fails', () => {
    const path = save([row('04')]);
    const id = deletedTrade(path);
    setAllowReimport(journal, true);
    // The trigger makes the insert fail inside the transaction, so anything done to the deleted
    // trade before that has to be rolled back with it.
    journal.exec(`CREATE TRIGGER full BEFORE INSERT ON trades BEGIN SELECT RAISE(ABORT, 'disk full'); END`);
    expect(() => importSierraFile(journal, path, after)).toThrow('disk full');
    expect(listDeletedTrades(journal)).toMatchObject([{ id }]);
    expect(journal.prepare('SELECT journal_note FROM trades').pluck().get()).toBe('Chased it');
    expect(journal.prepare('SELECT count(*) FROM screenshots').pluck().get()).toBe(1);
    // Files can't be rolled back, so they may be freed only once the transaction has succeeded.
    expect(after.freeFiles).not.toHaveBeenCalled();
  });
});

it('counts the trades of a file that the journal lacks', () => {
  importSierraFile(journal, save([row('04'), row('05'), row('06')]), after);
  // Newest first, so the 6th is purged, the 5th stays in the bin and the 4th remains in the
  // journal.
  const [removed, deleted] = listTrades(journal).map((trade) => trade.id);
  deleteTrades(journal, [removed ?? 0, deleted ?? 0]);
  purgeTrades(journal, [removed ?? 0]);
  const path = save([row('04'), row('05'), row('06'), row('07')]);
  expect(newTradeKeys(journal, readTradesList(journal, path))).toHaveLength(1);
  setAllowReimport(journal, true);
  // With reimport allowed, the purged and the deleted trade count as well as the 7th: 1 + 2 = 3.
  expect(newTradeKeys(journal, readTradesList(journal, path))).toHaveLength(3);
});

it('calls no trade new that the companion study has brought, not even a deleted one', () => {
  const path = save([row('04'), row('05'), row('06'), row('07')]);
  // A `sourceId` and `STUDY_SOURCE` make the list's own trades pass for fills of the study, so
  // both sources describe exactly the same trades.
  const fills = readTradesList(journal, path).trades.map((trade, index) => ({ ...trade, sourceId: `${index}|x` }));
  saveTrades(journal, fills.slice(0, 3), STUDY_SOURCE);
  const [removed = 0, deleted = 0] = listTrades(journal).map((trade) => trade.id);
  deleteTrades(journal, [removed, deleted]);
  purgeTrades(journal, [removed]);
  expect(newTradeKeys(journal, readTradesList(journal, path))).toHaveLength(1);
  // Of four rows, the 7th is new, the 4th is still in the journal, and the deleted 5th and the
  // purged 6th are blocked.
  expect(importSierraFile(journal, path, after)).toMatchObject({ added: 1, duplicates: 1, blocked: 2 });
});

it('tells once that it had the commission of a trade that the companion study has brought', () => {
  const path = save([row('04').replace('\t-25\t0\t', '\t-25\t4.20\t')]);
  const fills = readTradesList(journal, path).trades.map((trade) => ({ ...trade, commission: 0, sourceId: '1|x' }));
  saveTrades(journal, fills, STUDY_SOURCE);
  // The first import brings the 4.20 to the stored trade and reports a change; the second finds it
  // there already and must stay silent.
  for (const _time of [1, 2]) importSierraFile(journal, path, after);
  expect(listTrades(journal)).toMatchObject([{ commission: 4.2 }]);
  expect(after.onChanged).toHaveBeenCalledOnce();
});

// Equal rows are matched one to one: a single stored trade accounts for one of them, not for both.
it('calls one of two equal trades new when the companion study has brought the other', () => {
  const path = save([row('04'), row('04')]);
  const [trade] = readTradesList(journal, path).trades;
  saveTrades(journal, trade ? [{ ...trade, sourceId: '1|x' }] : [], STUDY_SOURCE);
  expect(newTradeKeys(journal, readTradesList(journal, path))).toHaveLength(1);
  expect(importSierraFile(journal, path, after)).toMatchObject({ added: 1, duplicates: 1 });
});

/**
 * One point brings 5 instead of 50, which gives away a micro listed under the full-size symbol.
 */
const micro = (day: string) => row(day).replace('\t50\t', '\t5\t');
/**
 * Closed at its entry price, the trade has no result that could tell a micro from a full-size
 * contract.
 */
const flat = (day: string) => row(day).replace('5001\t1\t50', '5000\t1\t0');

// Only micros in the account make the flat trade a micro; a mix leaves it as listed. An earlier
// list that names micros as MES also leaves ES as it is, but the same symbol from the study
// doesn't.
it.each([
  { name: 'micros', traded: [micro('01')], symbol: 'MES' },
  { name: 'both sizes', traded: [micro('01'), row('02')], symbol: 'ES' },
  { name: 'micros listed as such', traded: [micro('01').replace('ESZ5', 'MESZ5')], symbol: 'ES' },
  { name: 'micros by the study', traded: [micro('01').replace('ESZ5', 'MESZ5')], fromStudy: true, symbol: 'MES' },
])('takes a trade without a result for what the account is known to trade: $name', ({ traded, fromStudy, symbol }) => {
  const { trades } = readTradesList(journal, save(traded));
  saveTrades(journal, trades, fromStudy ? STUDY_SOURCE : 'TradesList.txt');
  // The flat trade is alone in its file, so what the journal knows of the account has to decide.
  importSierraFile(journal, save([flat('04')]), after);
  expect(listTrades(journal)[0]).toMatchObject({ symbol, grossPnl: 0 });
});

// In either order the flat trade of the 3rd must become MES, because the other trade of its file
// made 5 on one point. If one source left it as ES, the two wouldn't match and it would be stored
// twice.
it.each([['the list first'], ['the other journal first']])('has micros of both sources once, with %s', (order) => {
  const entry = (day: string, exitPrice: number, pnl: number) => ({
    is_closed: 1,
    direction: 'LONG',
    account: 'Sim1',
    symbol_raw: 'ESZ5.CME',
    open_datetime: `2025-03-${day}T09:30:00`,
    close_datetime: `2025-03-${day}T09:35:00`,
    entry_price: 5000,
    exit_price: exitPrice,
    qty: 1,
    pnl,
  });
  const path = join(folder, 'trades_export.json');
  writeFileSync(
    path,
    JSON.stringify({ format: 'qvd-journal-export', trades: [entry('03', 5000, 0), entry('04', 5001, 5)] }),
  );
  // Wrapped in functions, so that nothing is read or stored before the loop has picked the order.
  const imports = [
    () => importSierraFile(journal, save([flat('03'), micro('04')]), after),
    () => importJournalJson(journal, readJournalFile(journal, path), 'trades_export.json'),
  ];
  for (const bringIn of order === 'the list first' ? imports : imports.toReversed()) bringIn();
  expect(listTrades(journal).map(({ symbol, grossPnl }) => [symbol, grossPnl])).toEqual([
    ['MES', 5],
    ['MES', 0],
  ]);
});

it('calls no trade new that its deleted account keeps out', () => {
  const path = save([row('04'), row('05')]);
  // Each trade gets an array of its own, so that one can be saved as the list's and the other as
  // the study's.
  const [imported, removed] = readTradesList(journal, path).trades.map((trade) => [trade]);
  saveTrades(journal, imported ?? [], 'TradesList.txt');
  saveTrades(journal, removed?.map((trade) => ({ ...trade, sourceId: '1|x' })) ?? [], STUDY_SOURCE);
  deleteTrades(journal, [2]);
  purgeTrades(journal, [2]);
  // Allowing reimport would normally bring the purged trade back; the deleted account has to
  // outweigh it.
  setAllowReimport(journal, true);
  deleteAccount(journal, 'Sim1');
  expect(newTradeKeys(journal, readTradesList(journal, path))).toHaveLength(0);
  expect(importSierraFile(journal, path, after)).toMatchObject({ added: 0, reimported: 0, blocked: 2 });
});

it('tells how many trades joined their deleted account in the bin', () => {
  importSierraFile(journal, save([row('04')]), after);
  deleteAccount(journal, 'Sim1');
  const other = row('06').replace('Sim1', 'Live');
  // The 5th goes to the bin with its account Sim1 and the 6th is stored under Live. Both count as
  // added, but only one of them as `inBin`.
  expect(importSierraFile(journal, save([row('04'), row('05'), other]), after)).toMatchObject({ added: 2, inBin: 1 });
  expect(listTrades(journal)).toHaveLength(1);
});
