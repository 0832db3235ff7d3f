/*
 * Tests the JSON export from the request to the written file. The prepared dialog answer decides
 * where the file goes, and the tests read it back and compare the parsed document with what they
 * stored in the journal. They cover trading days, risk, notes, screenshots and checklists, then a
 * file that can't be written and a request of the wrong shape.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { DEFAULT_RISK_SETTINGS } from '../../../shared/trades/risk';
import type { Journal } from '../../store/database';
import { addScreenshot } from '../../store/screenshots';
import { saveSessionNotes } from '../../store/sessionRecords';
import { setRiskSettings, setTradingDay } from '../../store/settings';
import { applyTagCommand } from '../../store/tags/tagCommands';
import { listTagGroups } from '../../store/tags/tagLists';
import { setTradeTag } from '../../store/tags/tagMarks';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { followTradingRules } from '../../store/tradingRules';
import { saveWeeklyNote } from '../../store/weeklyNotes';
import { registerExportHandlers } from './exports';
import { answeringHost, type Call, collectHandlers } from './testServices';

let folder: string;
let journal: Journal;
let call: Call;
const { host, answer } = answeringHost();
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openTestJournal();
  // Every folder of the host points into the temporary one, so a test leaves nothing behind on the
  // machine.
  const folders = { data: folder, backups: folder, home: folder, temp: folder, downloads: folder };
  const services = { journal, host: { ...host, folders }, send: () => {}, appVersions: () => [] };
  call = collectHandlers((handle) => registerExportHandlers({ ...services, handle }));
});
afterEach(() => {
  // Brings back console.error, which the last test silences.
  vi.restoreAllMocks();
  journal.close();
  rmSync(folder, { recursive: true });
});

/**
 * Exports the given trades and returns both the answer and the parsed file. It expects the export
 * to succeed: without a file, reading it back would throw.
 */
const exported = async (...tradeIds: number[]) => {
  const path = join(folder, 'out.json');
  answer(path);
  const outcome = await call(IPC_CHANNELS.exportTradesJson, { tradeIds, rMode: 'net' });
  return { outcome, document: JSON.parse(readFileSync(path, 'utf8')) };
};

it('writes the journal as JSON under the trader’s own rules of risk and trading days', async () => {
  setRiskSettings(journal, { ...DEFAULT_RISK_SETTINGS, defaultRisk: 30 });
  // The trading day starts at minute 1080, which is 18:00, so an entry at 19:00 already counts for
  // the next date.
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 });
  followTradingRules(journal);
  // Monday evening: Tuesday's trading day, in the week of Monday the 4th.
  const id = saveTestTrade(journal, { entryTime: '2024-11-04T19:00:00', exitTime: '2024-11-04T19:01:30' });
  // This trade goes to the bin but is still named in the request below, to show that the export
  // leaves it out.
  const binned = saveTestTrade(journal);
  deleteTrades(journal, [binned]);
  // Notes are stored for a day and a week that the trade belongs to and for ones it does not, so
  // the export has something to leave out.
  saveSessionNotes(journal, '2024-11-04', 'Monday');
  saveSessionNotes(journal, '2024-11-05', 'Tuesday');
  saveWeeklyNote(journal, '2024-11-04', 'This week');
  saveWeeklyNote(journal, '2024-11-11', 'Next week');
  // The last part of this name, from _ks on, is missing from the name expected in the document.
  const fileName = 'ESU4_Sim1_20241104_190000_shot_1_ks0b7e11aa.jpg';
  addScreenshot(journal, { parent: { tradeId: id }, fileName, capturedAt: '2024-11-05T00:00:00.000Z' });

  const { outcome, document } = await exported(binned, id);
  // Two trades were asked for, but the count covers the one written.
  expect(outcome).toEqual({ status: 'saved', fileName: 'out.json', count: 1 });
  // Arrays must match in length here too, so Monday's notes or next week's note would make this
  // fail.
  expect(document).toMatchObject({
    format: 'kestrune-journal-export',
    version: 1,
    sessions: [{ day: '2024-11-05', notes: 'Tuesday', bias: [], checklist: {} }],
    weeklyNotes: [{ week: '2024-11-04', notes: 'This week' }],
  });
  expect(document.notes[1]).toBe('Money is in the account currency. R uses the net result.');
  // The 90 seconds run from 19:00:00 to 19:01:30. The risk of 30 is the default set above, since
  // the trade brings none of its own.
  expect(document.trades).toMatchObject([
    {
      id,
      side: 'long',
      durationSeconds: 90,
      ticksPerContract: 4, // one point
      netPnl: 50,
      initialRisk: 30,
      r: 1.67, // 50 / 30
      plannedR: null,
      postExit: null,
      screenshots: [{ file: 'ESU4_Sim1_20241104_190000_shot_1.jpg', caption: '', takenAt: '2024-11-05T00:00:00.000Z' }],
    },
  ]);
});

it('lists in JSON what a trade carries by the trader’s lists', async () => {
  const id = saveTestTrade(journal);
  const [first, second] = listTagGroups(journal).filter(({ kind }) => kind === 'checklist');
  const [plain, gauge] = first?.tags ?? [];
  // Stops with a clear message if the starter lists no longer hold two checklists and two items in
  // the first, and lets the compiler take the values as present.
  if (!plain || !gauge || !second) throw new Error('The starter lists have changed');
  applyTagCommand(journal, { type: 'setGauge', tagId: gauge.id, gaugeMax: 5, lowerIsBetter: false });
  // The gauge is marked before the plain item, yet the plain one is expected first: the order
  // follows the list and not the marking.
  setTradeTag(journal, { tradeId: id, tagId: gauge.id, selected: true, score: 4 });
  setTradeTag(journal, { tradeId: id, tagId: plain.id, selected: true, score: null });
  const checklist = async () => (await exported(id)).document.trades[0].checklist;
  const items = [{ item: plain.name }, { item: gauge.name, score: 4, max: 5 }];
  // The second checklist has no marks on this trade, and an entry for it would break this
  // comparison.
  expect(await checklist()).toEqual({ [first?.name ?? '']: items });
});

it('tells when the file can’t be written', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The path answered is a folder, so writing a file there fails.
  answer(folder);
  expect(await call(IPC_CHANNELS.exportTradesJson, { tradeIds: [1], rMode: 'net' })).toMatchObject({
    status: 'failed',
  });
  // A malformed request rejects the call, unlike a failed write, which is answered with a status.
  await expect(call(IPC_CHANNELS.exportTradesJson, undefined)).rejects.toThrow('Invalid export request');
});
