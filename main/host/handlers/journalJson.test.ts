/*
 * Drives the JSON import handlers against a test journal and a temporary folder, both made anew
 * for each test. Most tests save trades, then call `choose`, which writes entries to an export
 * file, has the dialog answer with its path and asks for the preview. The import then takes that
 * same path, and the order matters, because a path that was never previewed is refused. What came
 * of it is read back through the store's own functions, often with a second preview or import that
 * must find nothing left to do.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { RequestName } from '../../../bridge/operations';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import { draftOf } from '../../../shared/trades/draft';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import { deleteAccount } from '../../store/accounts/accounts';
import type { Journal } from '../../store/database';
import { listScreenshots } from '../../store/screenshots';
import { setCommissionSettings } from '../../store/settings';
import { addTag, applyTagCommand } from '../../store/tags/tagCommands';
import { listTagGroups } from '../../store/tags/tagLists';
import { setTradeTag } from '../../store/tags/tagMarks';
import { importedTrade, openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades, purgeTrades } from '../../store/trades/deletedTrades';
import { editTrade } from '../../store/trades/handEntry';
import { updateJournalFields } from '../../store/trades/journalFields';
import { saveTrades } from '../../store/trades/saveTrades';
import { getTrade, listTrades } from '../../store/trades/trades';
import { registerJournalJsonHandlers } from './journalJson';
import { answeringHost, type Call, collectHandlers } from './testServices';

let folder: string;
let journal: Journal;
let call: Call;
/**
 * Sets what the file or folder dialog gives back. The answer stands until the next call, and null
 * is a dialog that was cancelled.
 */
let answer: (path: string | null) => void;
const measureTrades = vi.fn();
beforeEach(() => {
  // The mock lives outside the tests, so without this reset the calls of one test would count in
  // the next.
  measureTrades.mockReset();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  loadMediaFolder(folder);
  journal = openTestJournal();
  const dialogs = answeringHost();
  answer = dialogs.answer;
  // Every known folder points into the temporary one, so that no handler reaches the real folders
  // of whoever runs the tests.
  const host = {
    ...dialogs.host,
    folders: { data: folder, backups: folder, home: folder, temp: folder, downloads: folder },
  };
  call = collectHandlers((handle) =>
    registerJournalJsonHandlers({ journal, handle, host, send: () => {}, measureTrades }),
  );
});
afterEach(() => {
  vi.restoreAllMocks();
  journal.close();
  rmSync(folder, { recursive: true });
});

const ask = (name: RequestName, ...args: unknown[]) => call(IPC_CHANNELS[name], ...args);
/**
 * Undefined when the journal has no strategy list, which is why callers fall back to an empty one.
 */
const strategyNames = () =>
  listTagGroups(journal)
    .find(({ kind }) => kind === 'strategy')
    ?.tags.map(({ name }) => name);

describe("the other journal's export", () => {
  // A closed long of one MES: 2 points from 5000 to 5002 at 5 a point give the pnl of 10. Fields
  // in `more` win, because they are spread last. An ES entry with the same prices needs a pnl of
  // 100, at 50 a point.
  const entry = (clock: string, more: object = {}) => ({
    is_closed: true,
    direction: 'LONG',
    account: 'A',
    symbol_raw: 'MESZ24.CME',
    open_datetime: `2024-11-05T${clock}`,
    close_datetime: '2024-11-05T15:00:00',
    entry_price: 5000,
    exit_price: 5002,
    qty: 1,
    pnl: 10,
    ...more,
  });
  // Stored as ES, although the default entry is an MES. The import still has to match the two, as
  // a micro can stand in the journal under its full-size symbol.
  const save = (clock: string) =>
    saveTestTrade(journal, { account: 'A', symbol: 'ES', contract: 'ESZ24', entryTime: `2024-11-05T${clock}` });
  const choose = async (...trades: object[]) => {
    const path = join(folder, 'trades_export.json');
    // The file starts with a byte order mark, which JSON.parse refuses by itself, so each import
    // here also shows that the reader copes with one.
    writeFileSync(path, `\uFEFF${JSON.stringify({ format: 'qvd-journal-export', trades })}`);
    answer(path);
    return { path, chosen: await ask('chooseJournalJson') };
  };

  it('adds new trades, fills gaps in known ones and leaves deleted ones alone', async () => {
    // The export has whole seconds only, so the stored 09:00:00.400 has to be found by an entry
    // for 09:00:00.
    const known = save('09:00:00.400');
    const noted = save('09:10:00');
    // One trade stays in the bin and the other is purged from it. The import must know both, or it
    // would bring back what the trader threw away.
    const [binned, purged] = [save('09:20:00'), save('09:30:00')];
    deleteTrades(journal, [binned, purged]);
    purgeTrades(journal, [purged]);
    // This trade has a note and a stop of its own, so only its target is a gap that the import may
    // fill.
    updateJournalFields(journal, noted, { journalNote: 'Mine', stopOverride: 4980 });
    const more = { stop_price: 4990, target_price: 5020, notes: ' Theirs ' };
    const shots = join(folder, 'auto');
    mkdirSync(shots);
    // The name carries a fill and a screen number, from which the caption "Fill 2 · Screen 3" is
    // expected below. A plain name gives an empty caption.
    const auto = 'MESZ24.CME_acct-A_20241105_100000_fill2_screen3.png';
    for (const name of [auto, 'plain.jpg', 'deleted.png']) writeFileSync(join(shots, name), name);

    const { path, chosen } = await choose(
      entry('09:00:00', {
        ...more,
        is_bookmarked: true,
        screenshots: ['plain.jpg', 'missing.png', '..\\auto\\plain.jpg'],
      }),
      entry('09:10:00', more),
      entry('09:20:00', { ...more, screenshots: ['deleted.png'] }),
      entry('09:30:00', more),
      entry('10:00:00', { ...more, strategy: 'Breakout', screenshots: [auto] }),
      entry('11:00:00', { is_closed: false }),
    );
    // Six entries: the open one is skipped and five are left, of which one is new, two are known
    // and two deleted. Stops are 1 and targets 2, because the 09:10 trade keeps its own stop of
    // 4980 but lacks a target. The new trade's stop and target aren't in these figures, which
    // cover known trades.
    const counts = {
      trades: 5,
      newTrades: 1,
      existing: 2,
      deleted: 2,
      stops: 1,
      targets: 2,
      skipped: 1,
      listedShots: 4,
    };
    expect(chosen).toMatchObject({ status: 'ready', summary: { ...counts, folder: null, shots: 0 } });
    answer(shots);
    // Two pictures can be had: plain.jpg, though the 09:00 entry lists it under two paths, and the
    // one of the new trade. The file missing.png isn't there, and deleted.png belongs to a trade
    // in the bin.
    expect(await ask('chooseJournalShotFolder', path)).toMatchObject({ ...counts, folder: shots, shots: 2 });

    const result = { added: 1, inBin: 0, stops: 1, targets: 2, commissions: 0, notes: 1, bookmarks: 1, strategies: 0 };
    const outcome = await ask('importJournalJson', path, shots);
    const added = listTrades(journal)[0];
    expect(outcome).toEqual({ ...result, addedIds: [added?.id], shots: 2, shotTrades: 2 });
    expect(added).toMatchObject({ symbol: 'MES', journalNote: 'Theirs', stopPrice: 4990, tags: [{ score: null }] });
    // One call with one list, holding just the new trade. The known trades that had gaps filled
    // aren't measured again.
    expect(measureTrades.mock.calls).toEqual([[[added?.id]]]);
    expect(getTrade(journal, known)).toMatchObject({
      journalNote: 'Theirs',
      importedStopPrice: 4990,
      bookmarked: true,
    });
    expect(getTrade(journal, noted)).toMatchObject({ journalNote: 'Mine', stopPrice: 4980, targetPrice: 5020 });
    expect(listScreenshots(journal, { tradeId: added?.id ?? 0 })).toMatchObject([
      { caption: 'Fill 2 · Screen 3', fileName: expect.stringMatching(/^MESZ24_A_20241105_100000_fill2_3_ks/) },
    ]);
    expect(listScreenshots(journal, { tradeId: known })).toMatchObject([{ caption: '' }]);

    // The same import again must change nothing: no second copy of a trade or a picture, and no
    // further measuring.
    expect(await ask('importJournalJson', path, shots)).toEqual({
      added: 0,
      inBin: 0,
      addedIds: [],
      stops: 0,
      targets: 0,
      commissions: 0,
      notes: 0,
      bookmarks: 0,
      strategies: 0,
      shots: 0,
      shotTrades: 0,
    });
    expect(measureTrades).toHaveBeenCalledOnce();
  });

  it('counts the notes, bookmarks and strategies that come to known trades, and only those', async () => {
    for (const clock of ['09:00:00', '09:10:00', '09:20:00']) save(clock);
    const list = listTagGroups(journal).find(({ kind }) => kind === 'strategy');
    // A retired strategy is still in the store, but a known trade must not be given it, so the
    // 09:10 entry below adds nothing to the strategy count.
    applyTagCommand(journal, { type: 'setRetired', tagId: list?.tags[0]?.id ?? 0, retired: true });
    const { path, chosen } = await choose(
      entry('09:00:00', { notes: 'Theirs', strategy: 'Breakout' }),
      entry('09:10:00', { notes: ' ', is_bookmarked: 1, strategy: list?.tags[0]?.name }),
      entry('09:20:00', { notes: 'Theirs', strategy: 'x'.repeat(81) }),
    );
    // Two notes, as the blank one at 09:10 doesn't count. One bookmark, as the number 1 is taken
    // for true. One strategy, Breakout, as the others are a retired one and a name of 81
    // characters, which the list refuses.
    const gaps = { stops: 0, targets: 0, notes: 2, bookmarks: 1, strategies: 1 };
    expect(chosen).toMatchObject({ summary: { newTrades: 0, ...gaps } });
    expect(await ask('importJournalJson', path, null)).toMatchObject(gaps);
    // With the gaps filled, a new preview must promise nothing. The retired and the overlong
    // strategy are still in the file and must not show up as work to do.
    answer(path);
    expect(await ask('chooseJournalJson')).toMatchObject({ summary: { notes: 0, bookmarks: 0, strategies: 0 } });
  });

  it('gives the commission to known trades that have none, and keeps a 0 that the trader typed or set as a rate', async () => {
    // A rate of 0 for NQ is a commission that the trader set, unlike a missing one, so the import
    // has to tell 0 from none.
    setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, useImported: false, symbolRates: { NQ: 0 } });
    const [bare, typed] = [save('09:00:00'), save('09:10:00')];
    const rated = saveTestTrade(journal, { account: 'A', symbol: 'NQ', entryTime: '2024-11-05T09:20:00' });
    updateJournalFields(journal, typed, { commissionOverride: 0 });
    const theirs = { symbol_raw: 'ESZ24.CME', exit_price: 5001, pnl: 50, commission: -4.2 };
    const { path, chosen } = await choose(
      entry('09:00:00', theirs),
      entry('09:10:00', theirs),
      entry('09:20:00', { ...theirs, symbol_raw: 'NQZ24.CME' }),
    );
    expect(chosen).toMatchObject({ summary: { newTrades: 0, commissions: 1 } });
    expect(await ask('importJournalJson', path, null)).toMatchObject({ commissions: 1 });
    // The export writes the cost as -4.2 and the journal holds it as 4.2. The typed 0 and the 0
    // that comes from the rate both stay.
    expect([bare, typed, rated].map((id) => getTrade(journal, id)?.commission)).toEqual([4.2, 0, 0]);
    answer(path);
    expect(await ask('chooseJournalJson')).toMatchObject({ summary: { commissions: 0 } });
  });

  it('knows the trades of a product outside the contract table by their contract', async () => {
    // With no entry in the contract table the trade is stored with the whole contract name as its
    // symbol. The export calls the product FDAX, so only the contract in `symbol_raw` links the
    // two.
    const contract = 'FDAXZ24_FUT_EUREX';
    const [id = 0, purged = 0] = ['09:00:00', '09:10:00'].map((clock) =>
      saveTestTrade(journal, { account: 'A', symbol: contract, contract, entryTime: `2024-11-05T${clock}` }),
    );
    deleteTrades(journal, [purged]);
    purgeTrades(journal, [purged]);
    const theirs = { symbol: 'FDAX', symbol_raw: contract, commission: -4.2, notes: 'Theirs' };
    const { path, chosen } = await choose(entry('09:00:00', theirs), entry('09:10:00', theirs));
    expect(chosen).toMatchObject({ summary: { existing: 1, deleted: 1 } });
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 0 });
    expect(getTrade(journal, id)).toMatchObject({ journalNote: 'Theirs', commission: 4.2 });
  });

  it('tells how many trades joined their deleted account in the bin', async () => {
    save('09:00:00');
    deleteAccount(journal, 'A');
    const { path } = await choose(entry('10:00:00'), entry('11:00:00', { account: 'B' }));
    // The count of added trades includes those in the bin: the one for deleted account A goes
    // there and the one for B doesn't, which gives 2 and 1.
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 2, inBin: 1 });
  });

  it('never takes two entries for the same trade', async () => {
    // The first trade is only 0.2 seconds away from 09:00:00 but belongs to the second before, so
    // it must go to the 08:59:59 entry. The other two share a second, and each has to take one of
    // the two entries that differ only in their notes.
    const ids = [save('08:59:59.800'), save('09:00:00.000'), save('09:00:00.500')];
    const { path } = await choose(
      entry('08:59:59', { notes: 'first' }),
      entry('09:00:00', { notes: 'second' }),
      entry('09:00:00', { notes: 'third' }),
    );
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 0 });
    expect(ids.map((id) => getTrade(journal, id)?.journalNote)).toEqual(['first', 'second', 'third']);
  });

  it.each([
    { name: 'one of two equal scalps', symbols: ['ES', 'ES'], symbol: 'ESU4.CME', pnl: 100 },
    { name: 'one that stands under its full size', symbols: ['MES', 'ES'], symbol: 'MESU4.CME', pnl: 10 },
  ])('gives the notes of $name to the one with its exit', async ({ symbols, symbol, pnl }) => {
    // The profit is worked out from the case: for ES 50 and 100, for the micro 5 and 10. In the
    // second case the trade with the matching exit of 5002 is stored as ES, while a trade stored
    // as MES has the wrong exit, so matching by symbol first would pick the wrong one.
    const scalps = [5001, 5002].map((exitPrice, place) => ({
      account: 'A',
      symbol: symbols[place],
      entryTime: '2024-11-05T09:00:00.400',
      exitPrice,
      grossPnl: (exitPrice - 5000) * (pnl / 2),
    }));
    saveTrades(journal, scalps.map(importedTrade), 'trades.txt');
    const { path } = await choose(entry('09:00:00', { symbol_raw: symbol, pnl, notes: 'Theirs' }));
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 0 });
    expect(listTrades(journal).find(({ journalNote }) => journalNote === 'Theirs')?.exitPrice).toBe(5002);
  });

  it('gives each of several equal scalps its own notes, also when an export before had only one of them', async () => {
    const scalps = [5002, 5003, 5001].map((exit) => entry('09:00:00', { exit_price: exit, notes: `Out at ${exit}` }));
    // The first round brings only the scalp that went out at 5002. In the second round that one is
    // known, and the other entries of the same second must not be taken for it.
    for (const trades of [scalps.slice(0, 1), scalps]) {
      const { path } = await choose(...trades);
      await ask('importJournalJson', path, null);
    }
    const stored = listTrades(journal);
    // Guards the next check, which would also pass on an empty list.
    expect(stored.length).toBeGreaterThan(1);
    expect(stored.map(({ journalNote }) => journalNote)).toEqual(stored.map(({ exitPrice }) => `Out at ${exitPrice}`));
  });

  it('knows a trade by the time and account that it came in with, too', async () => {
    const id = save('09:00:00');
    const trade = getTrade(journal, id);
    if (!trade) throw new Error('The trade was not saved');
    // The trader moves the trade to another account and five minutes earlier. The entry still says
    // account A and 09:00:00, so it can be found only by what the trade came in with.
    editTrade(journal, id, { ...draftOf(trade), account: 'B', entryTime: '2024-11-05T08:55:00' });
    const { path } = await choose(entry('09:00:00', { notes: 'Theirs' }));
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 0 });
    expect(listTrades(journal)).toMatchObject([{ account: 'B', journalNote: 'Theirs' }]);
  });

  it('keeps apart what was entered in the same second, in whichever order it comes', async () => {
    const save = (symbol: string, entryPrice: number) =>
      saveTestTrade(journal, {
        account: 'A',
        symbol,
        contract: `${symbol}Z24`,
        entryTime: '2024-11-05T09:00:00.400',
        entryPrice,
      });
    // The last one is a micro that came in under its full-size symbol.
    const ids = [save('ES', 5000), save('MES', 5000), save('ES', 4999)];
    const both = (clock: string) => [
      entry(clock, { notes: `MES ${clock}` }),
      entry(clock, { notes: `ES ${clock}`, symbol_raw: 'ESZ24.CME', pnl: 100 }),
    ];
    // The micro entry comes first in the file. If it took the trade stored as MES, the entry that
    // fits that trade would be left without one, so the price of 4999 has to lead it to the third
    // trade.
    const { path } = await choose(
      entry('09:00:00', { notes: 'micro', entry_price: 4999 }),
      ...both('09:00:00'),
      ...both('10:00:00'),
    );
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 2 });
    // Symbol keeps the two trades at 5000 apart and price singles out the third. The pair at
    // 10:00:00 has no stored trade, so both are added, and neither is taken for a double of the
    // other.
    expect(ids.map((id) => getTrade(journal, id)?.journalNote)).toEqual(['ES 09:00:00', 'MES 09:00:00', 'micro']);
    const added = listTrades(journal).filter(({ entryTime }) => entryTime.includes('T10:'));
    expect(added.map(({ symbol, journalNote }) => `${symbol}: ${journalNote}`).sort()).toEqual([
      'ES: ES 10:00:00',
      'MES: MES 10:00:00',
    ]);
  });

  it('adds the strategies that the list lacks, except those that it refuses, and keeps those of the trader', async () => {
    const tagged = save('09:00:00');
    const list = listTagGroups(journal).find(({ kind }) => kind === 'strategy');
    const tagId = addTag(journal, list?.id ?? 0, 'Own');
    setTradeTag(journal, { tradeId: tagged, tagId, selected: true, score: null });
    const { path } = await choose(
      entry('09:00:00', { strategy: 'Other' }),
      entry('10:00:00', { strategies: ['x'.repeat(81), 'ÉCLAIR', 'own'] }),
      entry('11:00:00', { strategies: ['éclair', 'Eclair'] }),
    );
    const before = strategyNames() ?? [];
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 2 });
    // Case doesn't make a new strategy but an accent does: "own" is the trader's Own and "éclair"
    // is ÉCLAIR, while Eclair is added. "Other" isn't, since its trade already has a strategy, and
    // the name of 81 characters is refused without failing the import.
    expect(strategyNames()).toEqual([...before, 'ÉCLAIR', 'Eclair']);
    expect(getTrade(journal, tagged)?.tags).toEqual([{ tagId, score: null }]);
  });

  it('has new trades measured even when a screenshot can’t be copied', async () => {
    const shots = join(folder, 'auto');
    // A folder that is named like a picture exists but can't be copied as a file, which makes the
    // copy fail after the trade is stored.
    mkdirSync(join(shots, 'a.png'), { recursive: true });
    const { path } = await choose(entry('09:00:00', { screenshots: ['a.png'] }));
    await expect(ask('importJournalJson', path, shots)).rejects.toThrow('EISDIR');
    expect(measureTrades).toHaveBeenCalledOnce();
  });

  it('leaves the journal as it was when the import fails', async () => {
    const { path } = await choose(entry('09:00:00', { is_bookmarked: true }));
    // The trigger works on a stored row, so the trade is already in the table when its bookmark
    // fails. An empty list afterwards shows that the insert was undone too.
    journal.exec(
      `CREATE TRIGGER full BEFORE UPDATE OF bookmarked ON trades BEGIN SELECT RAISE(ABORT, 'disk full'); END`,
    );
    await expect(ask('importJournalJson', path, null)).rejects.toThrow('disk full');
    expect(listTrades(journal)).toEqual([]);
  });

  it('reads only files that the trader chose', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // An export without trades is still a good file, so its path counts as chosen, and the bad
    // folder below is what gets refused.
    const { path } = await choose();
    await expect(ask('importJournalJson', join(folder, 'other.json'), null)).rejects.toThrow('Invalid file');
    await expect(ask('importJournalJson', path, join(folder, 'gone'))).rejects.toThrow('Invalid folder');
    const bad = join(folder, 'bad.json');
    // The file doesn't exist yet, so the first try fails on reading and gets the general message.
    // Once it holds a lone brace, the message names the JSON. Neither try makes the path one that
    // the page may use.
    answer(bad);
    expect(await ask('chooseJournalJson')).toEqual({ status: 'failed', message: "Couldn't read this file." });
    writeFileSync(bad, '{');
    expect(await ask('chooseJournalJson')).toEqual({ status: 'failed', message: "This file isn't valid JSON." });
    await expect(ask('chooseJournalShotFolder', bad)).rejects.toThrow('Invalid file');
    answer(null);
    expect(await ask('chooseJournalJson')).toEqual({ status: 'cancelled' });
  });
});
