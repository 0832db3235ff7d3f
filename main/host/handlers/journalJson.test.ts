import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { RequestName } from '../../../bridge/operations';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { DEFAULT_RISK_SETTINGS } from '../../../shared/trades/risk';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import type { Journal } from '../../store/database';
import { deleteTrades, purgeTrades } from '../../store/deletedTrades';
import { updateJournalFields } from '../../store/journalFields';
import { addScreenshot, listScreenshots } from '../../store/screenshots';
import { saveSessionNotes } from '../../store/sessionRecords';
import { setRiskSettings, setTradingDay } from '../../store/settings';
import { addTag, applyTagCommand } from '../../store/tagCommands';
import { listTagGroups } from '../../store/tagLists';
import { setTradeTag } from '../../store/tagMarks';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { getTrade, listTrades } from '../../store/trades';
import { saveWeeklyNote } from '../../store/weeklyNotes';
import { registerJournalJsonHandlers } from './journalJson';
import { answeringHost, type Call, collectHandlers } from './testServices';

let folder: string;
let journal: Journal;
let call: Call;
let answer: (path: string | null) => void;
const measureTrades = vi.fn();
beforeEach(() => {
  measureTrades.mockReset();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  loadMediaFolder(folder);
  journal = openTestJournal();
  const dialogs = answeringHost();
  answer = dialogs.answer;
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
const strategyNames = () =>
  listTagGroups(journal)
    .find(({ kind }) => kind === 'strategy')
    ?.tags.map(({ name }) => name);

describe("the other journal's export", () => {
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
  const save = (clock: string) =>
    saveTestTrade(journal, { account: 'A', symbol: 'ES', contract: 'ESZ24', entryTime: `2024-11-05T${clock}` });
  const choose = async (...trades: object[]) => {
    const path = join(folder, 'trades_export.json');
    writeFileSync(path, `\uFEFF${JSON.stringify({ format: 'qvd-journal-export', trades })}`);
    answer(path);
    return { path, chosen: await ask('chooseJournalJson') };
  };

  it('adds new trades, fills gaps in known ones and leaves deleted ones alone', async () => {
    const known = save('09:00:00.400');
    const noted = save('09:10:00');
    const [binned, purged] = [save('09:20:00'), save('09:30:00')];
    deleteTrades(journal, [binned, purged]);
    purgeTrades(journal, [purged]);
    updateJournalFields(journal, noted, { journalNote: 'Mine', stopOverride: 4980 });
    const more = { stop_price: 4990, target_price: 5020, notes: ' Theirs ' };
    const shots = join(folder, 'auto');
    mkdirSync(shots);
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
    expect(await ask('chooseJournalShotFolder', path)).toMatchObject({ ...counts, folder: shots, shots: 2 });

    const result = { added: 1, stops: 1, targets: 2, shots: 2, shotTrades: 2 };
    expect(await ask('importJournalJson', path, shots)).toEqual(result);
    const added = listTrades(journal)[0];
    expect(added).toMatchObject({ symbol: 'MES', journalNote: 'Theirs', stopPrice: 4990, tags: [{ score: null }] });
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

    expect(await ask('importJournalJson', path, shots)).toEqual({
      added: 0,
      stops: 0,
      targets: 0,
      shots: 0,
      shotTrades: 0,
    });
    expect(measureTrades).toHaveBeenCalledOnce();
  });

  it('never takes two entries for the same trade', async () => {
    const ids = [save('09:00:00'), save('09:00:00.500')];
    const { path } = await choose(entry('09:00:00', { notes: 'first' }), entry('09:00:00', { notes: 'second' }));
    expect(await ask('importJournalJson', path, null)).toMatchObject({ added: 0 });
    expect(ids.map((id) => getTrade(journal, id)?.journalNote)).toEqual(['first', 'second']);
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
    expect(strategyNames()).toEqual([...before, 'ÉCLAIR', 'Eclair']);
    expect(getTrade(journal, tagged)?.tags).toEqual([{ tagId, score: null }]);
  });

  it('has new trades measured even when a screenshot can’t be copied', async () => {
    const shots = join(folder, 'auto');
    mkdirSync(join(shots, 'a.png'), { recursive: true });
    const { path } = await choose(entry('09:00:00', { screenshots: ['a.png'] }));
    await expect(ask('importJournalJson', path, shots)).rejects.toThrow('EISDIR');
    expect(measureTrades).toHaveBeenCalledOnce();
  });

  it('leaves the journal as it was when the import fails', async () => {
    const { path } = await choose(entry('09:00:00', { is_bookmarked: true }));
    journal.exec(
      `CREATE TRIGGER full BEFORE UPDATE OF bookmarked ON trades BEGIN SELECT RAISE(ABORT, 'disk full'); END`,
    );
    await expect(ask('importJournalJson', path, null)).rejects.toThrow('disk full');
    expect(listTrades(journal)).toEqual([]);
  });

  it('reads only files that the trader chose', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { path } = await choose();
    await expect(ask('importJournalJson', join(folder, 'other.json'), null)).rejects.toThrow('Invalid file');
    await expect(ask('importJournalJson', path, join(folder, 'gone'))).rejects.toThrow('Invalid folder');
    const bad = join(folder, 'bad.json');
    answer(bad);
    expect(await ask('chooseJournalJson')).toEqual({ status: 'failed', message: "Couldn't read this file." });
    writeFileSync(bad, '{');
    expect(await ask('chooseJournalJson')).toEqual({ status: 'failed', message: "This file isn't valid JSON." });
    await expect(ask('chooseJournalShotFolder', bad)).rejects.toThrow('Invalid file');
    answer(null);
    expect(await ask('chooseJournalJson')).toEqual({ status: 'cancelled' });
  });
});

describe('the JSON export', () => {
  const exported = async (...tradeIds: number[]) => {
    const path = join(folder, 'out.json');
    answer(path);
    const outcome = await ask('exportTradesJson', { tradeIds, rMode: 'net' });
    return { outcome, document: JSON.parse(readFileSync(path, 'utf8')) };
  };

  it('works under the trader’s own rules of risk and trading days', async () => {
    setRiskSettings(journal, { ...DEFAULT_RISK_SETTINGS, defaultRisk: 25 });
    setTradingDay(journal, { ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 });
    // Monday evening: Tuesday's trading day, in the week of Monday the 4th.
    const id = saveTestTrade(journal, { entryTime: '2024-11-04T19:00:00', exitTime: '2024-11-04T19:01:30' });
    const binned = saveTestTrade(journal);
    deleteTrades(journal, [binned]);
    saveSessionNotes(journal, '2024-11-04', 'Monday');
    saveSessionNotes(journal, '2024-11-05', 'Tuesday');
    saveWeeklyNote(journal, '2024-11-04', 'This week');
    saveWeeklyNote(journal, '2024-11-11', 'Next week');
    const fileName = 'ESU4_Sim1_20241104_190000_shot_1_ks0b7e11aa.jpg';
    addScreenshot(journal, { parent: { tradeId: id }, fileName, capturedAt: '2024-11-05T00:00:00.000Z' });

    const { outcome, document } = await exported(binned, id);
    expect(outcome).toEqual({ status: 'saved', fileName: 'out.json', count: 1 });
    expect(document).toMatchObject({
      format: 'kestrune-journal-export',
      version: 1,
      sessions: [{ day: '2024-11-05', notes: 'Tuesday', bias: [], checklist: {} }],
      weeklyNotes: [{ week: '2024-11-04', notes: 'This week' }],
    });
    expect(document.notes[1]).toBe('Money is in the account currency. R uses the net result.');
    expect(document.trades).toMatchObject([
      {
        id,
        side: 'long',
        durationSeconds: 90,
        ticksPerContract: 4, // one point
        netPnl: 50,
        initialRisk: 25,
        r: 2, // 50 / 25
        plannedR: null,
        postExit: null,
        screenshots: [
          { file: 'ESU4_Sim1_20241104_190000_shot_1.jpg', caption: '', takenAt: '2024-11-05T00:00:00.000Z' },
        ],
      },
    ]);
  });

  it('lists what a trade carries by the trader’s lists', async () => {
    const id = saveTestTrade(journal);
    const [first, second] = listTagGroups(journal).filter(({ kind }) => kind === 'checklist');
    const [plain, gauge] = first?.tags ?? [];
    if (!plain || !gauge || !second) throw new Error('The starter lists have changed');
    applyTagCommand(journal, { type: 'setGauge', tagId: gauge.id, gaugeMax: 5, lowerIsBetter: false });
    setTradeTag(journal, { tradeId: id, tagId: gauge.id, selected: true, score: 4 });
    setTradeTag(journal, { tradeId: id, tagId: plain.id, selected: true, score: null });
    const checklist = async () => (await exported(id)).document.trades[0].checklist;
    const items = [{ item: plain.name }, { item: gauge.name, score: 4, max: 5 }];
    expect(await checklist()).toEqual({ [first?.name ?? '']: items });
  });

  it('tells when the file can’t be written', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    answer(folder);
    expect(await ask('exportTradesJson', { tradeIds: [1], rMode: 'net' })).toMatchObject({ status: 'failed' });
    await expect(ask('exportTradesJson', undefined)).rejects.toThrow('Invalid export request');
  });
});
