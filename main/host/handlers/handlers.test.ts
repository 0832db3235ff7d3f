/*
 * Tests the handlers for trades, tags, sessions, accounts, settings and commissions together, on
 * one test journal and through the channels the page uses. Measuring, deleting screenshot files
 * and the safety backup are mocks, so the tests can see when these are asked for and can make a
 * backup fail. A long table covers refused arguments; the tests after it follow changes through
 * several handlers and check both the answer and the journal. The function that finds a
 * screenshot's owner is tested directly at the end.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { RequestName } from '../../../bridge/operations';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import type { TradeDraft } from '../../../shared/trades/draft';
import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { addScreenshot } from '../../store/screenshots';
import { setCommissionSettings } from '../../store/settings';
import { importedTrade, openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades, purgeTrades } from '../../store/trades/deletedTrades';
import { saveTrades } from '../../store/trades/saveTrades';
import { getTrade, listTrades } from '../../store/trades/trades';
import { registerAccountHandlers } from './accounts';
import { registerCommissionHandlers } from './commissions';
import type { PriceMeasuring, SafetyBackups, ScreenshotFiles } from './needs';
import { screenshotParent } from './screenshotParent';
import { registerSessionHandlers } from './sessions';
import { registerSettingHandlers } from './settings';
import { registerTagHandlers } from './tags';
import { answeringHost, type Call, collectHandlers } from './testServices';
import { registerTradeHandlers } from './trades';

const measureTrades = vi.fn();
const deleteScreenshotFiles = vi.fn(async () => {});
/**
 * Stands for the making of the copy. A test sets its answer to let the backup fail, or gives it
 * work to do while the copy is made.
 */
const backUp = vi.fn<() => { ok: true } | { ok: false; message: string }>();
const needs: PriceMeasuring & ScreenshotFiles & SafetyBackups = {
  measureTrades,
  deleteScreenshotFiles,
  // Runs the change only after a successful copy and hands back the failure otherwise. The tests
  // on time zones and commissions rest on this order.
  async backUpBeforeChange(change) {
    const backup = backUp();
    return backup.ok ? { ok: true, value: await change() } : backup;
  },
};

let journal: Journal;
let call: Call;
beforeEach(() => {
  // Resetting also drops the prepared answers, so the successful backup has to be set after it.
  // The other way round, backUp would return undefined and reading ok from it would throw.
  vi.resetAllMocks();
  backUp.mockReturnValue({ ok: true });
  journal = openTestJournal();
  const { host } = answeringHost();
  call = collectHandlers((handle) => {
    // All handlers get the same journal and mocks, so a change made through one can be seen
    // through another.
    const services = { journal, handle, host, send: () => {}, ...needs };
    registerTradeHandlers(services);
    registerTagHandlers(services);
    registerSessionHandlers(services);
    registerAccountHandlers(services);
    registerSettingHandlers(services);
    registerCommissionHandlers(services);
  });
});

/**
 * Takes the request's name in place of its channel, so a misspelt request fails to compile. The
 * arguments stay unknown, which lets a test send wrong ones.
 */
const ask = (name: RequestName, ...args: unknown[]) => call(IPC_CHANNELS[name], ...args);

/**
 * One contract bought at 5000 and sold at 5002. The gross result is left null, so the store has to
 * work it out: the tests below expect 100 for these two points.
 */
const DRAFT: TradeDraft = {
  account: 'Sim1',
  symbol: 'ES',
  direction: 'long',
  entryTime: '2024-06-03T09:30',
  entryPrice: 5000,
  exits: [{ quantity: 1, price: 5002, time: '2024-06-03T09:40' }],
  grossPnl: null,
  maxOpenProfit: null,
  maxOpenLoss: null,
};

describe('bad arguments are refused before anything happens', () => {
  // A valid id repeated 100,001 times, so it is the length of the list that gets it refused and
  // not its content.
  const ids = Array(100_001).fill(1);
  // A row gives the request, its arguments and the full message. Many rows are close to valid,
  // such as 2024-02-30, which has the form of a date but does not exist, or 2024-06-04, a Tuesday
  // given as a week.
  it.each<[RequestName, unknown[], string]>([
    ['updateJournalFields', [1, { note: 'x' }], 'Invalid trade update'],
    ['updateJournalFields', [1, { riskOverride: 0 }], 'Invalid trade update'],
    ['addTrade', [{}], 'Invalid commission'],
    ['addTrade', [{ ...DRAFT, exits: [] }, null], 'Invalid trade'],
    ['editTrade', [1.5, DRAFT], 'Invalid trade'],
    ['resetTradeEdits', ['1'], 'Invalid trade'],
    ['setTradeValue', [undefined], 'Invalid trade value'],
    ['setTagOnTrades', [{ tradeIds: [1], tagId: 1 }], 'Invalid bulk tag request'],
    ['appendNote', [{ tradeIds: [1], text: 'x'.repeat(20_001) }], 'Invalid bulk note request'],
    ['deleteTrades', [ids], 'Invalid trade list'],
    ['restoreTrades', [[]], 'Invalid trade list'],
    ['purgeTrades', [[0]], 'Invalid trade list'],
    ['editTags', [{ type: 'dropGroup', groupId: 1 }], 'Invalid tag change'],
    ['tagUsage', [{ tagId: '1' }], 'Invalid tag usage request'],
    ['setTradeTag', [{ tradeId: 1, tagId: 1, selected: true }], 'Invalid trade tag change'],
    ['restoreTagItems', [{ tagIds: [1] }], 'Invalid selection'],
    ['purgeTagItems', [null], 'Invalid selection'],
    ['getSession', ['2024-02-30'], 'Invalid date'],
    ['saveSessionNotes', ['2024-06-03', 'x'.repeat(100_001)], 'Invalid session notes'],
    ['setSessionTag', [{ day: '2024-02-30', tagId: 1, selected: true, score: null }], 'Invalid session change'],
    ['deleteSession', ['today'], 'Invalid date'],
    ['restoreSessions', [[]], 'Invalid list'],
    ['purgeSessions', [[]], 'Invalid list'],
    ['getWeeklyNote', ['2024-06-04'], 'Invalid week'],
    ['saveWeeklyNote', ['2024-06-03', 5], 'Invalid weekly note'],
    ['editAccount', [{ type: 'setSim', name: 'A' }], 'Invalid account change'],
    ['restoreAccounts', [[null]], 'Invalid accounts'],
    ['purgeAccounts', ['A'], 'Invalid accounts'],
    ['removePropReports', [[{ name: 'A' }]], 'Invalid accounts'],
    ['listPropReports', ['A'], 'Invalid accounts'],
    ['editEdges', [{ type: 'add' }], 'Invalid edge change'],
    ['setRetention', [{ enabled: true, amount: 0, unit: 'days' }], 'Invalid retention setting'],
    ['setAllowReimport', ['yes'], 'Invalid setting'],
    ['setKeepPropReports', [1], 'Invalid setting'],
    ['setPropPresets', [{}], 'Invalid prop presets'],
    ['setRiskSettings', [{}], 'Invalid risk settings'],
    ['setSymbolGrouping', [{}], 'Invalid symbol grouping'],
    ['setTradingDay', [{ startMinute: 1440 }], 'Invalid trading day settings'],
    ['setSessionTimes', [[]], 'Invalid sessions'],
    ['setAccountLogo', [null, null], 'Invalid account'],
    ['setAccountLogo', ['A', 'data:image/gif;base64,AA'], 'Invalid logo'],
    ['setGoals', [null], 'Invalid goals'],
    ['setDashboardNotes', [5], 'Invalid notes'],
    ['setCommissionSettings', [{}], 'Invalid commission settings'],
    ['previewCommissionFix', [{ account: '' }], 'Invalid commission fix'],
    ['applyCommissionFix', [null], 'Invalid commission fix'],
  ])('%s', async (name, args, message) => {
    // An Error object compares the whole message, whereas a plain string would also accept a
    // longer message that contains it.
    await expect(ask(name, ...args)).rejects.toThrow(new Error(message));
  });
});

describe('trades', () => {
  it('are measured after their core fields or their stop changed, and only then', async () => {
    const added = await ask('addTrade', DRAFT, 2.5);
    expect(added).toMatchObject({ grossPnl: 100, commission: 2.5 });
    // The id is taken from the first measuring, whose argument is a list of ids. Without such a
    // call it would be undefined and the next steps would fail.
    const [id] = measureTrades.mock.calls[0]?.[0] ?? [];
    // With the entry at 5001 one point is left of the two, so the result halves to 50.
    expect(await ask('editTrade', id, { ...DRAFT, entryPrice: 5001 })).toMatchObject({ id, grossPnl: 50 });
    expect(await ask('resetTradeEdits', id)).toMatchObject({ id });
    await ask('updateJournalFields', id, { stopOverride: 4990 });
    // A changed target must not cause a measuring, unlike the stop in the line before.
    await ask('updateJournalFields', id, { targetOverride: 5010 });
    deleteTrades(journal, [id]);
    // Editing a trade in the bin answers undefined and adds no measuring.
    expect(await ask('editTrade', id, DRAFT)).toBeUndefined();
    // The four calls are for the added trade, the edit, the reset and the stop. A fifth would mean
    // that the target or the deleted trade was measured.
    expect(measureTrades.mock.calls).toEqual([[[id]], [[id]], [[id]], [[id]]]);
  });

  it('answer a refused change with its reason', async () => {
    const id = saveTestTrade(journal);
    // NaN is still a number by type, so the request is not rejected as malformed; the refusal
    // comes as an answer that the trader can read.
    expect(await ask('setTradeValue', { tradeId: id, name: 'RSI', value: Number.NaN })).toEqual({
      ok: false,
      message: 'Enter a number.',
    });
    expect(await ask('setTradeValue', { tradeId: id, name: 'RSI', value: 5 })).toMatchObject({
      ok: true,
      trade: { values: [{ name: 'RSI', value: 5 }] },
    });
    deleteTrades(journal, [id]);
    // Three requests, the bulk one included, must give this same answer for a trade in the bin.
    const gone = { ok: false, message: 'That trade no longer exists.' };
    expect(await ask('setTradeValue', { tradeId: id, name: 'RSI', value: 6 })).toEqual(gone);
    expect(await ask('setTradeTag', { tradeId: id, tagId: 1, selected: true, score: null })).toEqual(gone);
    expect(await ask('setTagOnTrades', { tradeIds: [id], tagId: 1, selected: true })).toEqual(gone);
  });

  it('go for good with their files, and only from the bin', async () => {
    const [live, binned] = [saveTestTrade(journal), saveTestTrade(journal)];
    addScreenshot(journal, { parent: { tradeId: binned }, fileName: 'a.png', capturedAt: '' });
    expect(await ask('deleteTrades', [binned])).toBe(1);
    // Both trades are named, but the live one is not in the bin, so one is purged.
    expect(await ask('purgeTrades', [live, binned])).toBe(1);
    // One call with the purged trade's file. The live trade adds nothing to it.
    expect(deleteScreenshotFiles.mock.calls).toEqual([[['a.png']]]);
    // The purged trade is passed over without an error, and the note is stored without the spaces
    // around it.
    expect(await ask('appendNote', { tradeIds: [binned, live], text: ' Late ' })).toMatchObject({
      ok: true,
      trades: [{ id: live, journalNote: 'Late' }],
    });
  });
});

it('tells how to bring back a list whose name is taken', async () => {
  await ask('editTags', { type: 'deleteGroup', groupId: 4 });
  // The new list takes the name that the deleted list 4 had, so that one can't come back under it.
  await ask('editTags', { type: 'addGroup', name: 'Setup' });
  expect(await ask('restoreTagItems', { tagIds: [], groupIds: [4] })).toEqual({
    ok: false,
    message: 'There is already a category called “Setup”. Rename the one in use, then restore this one.',
  });
});

it('answers a refused account or edge with the list as it is', async () => {
  await ask('editAccount', { type: 'add', name: 'A' });
  // The names differ in case alone and still count as the same, so the second is refused and the
  // list keeps the one account.
  expect(await ask('editAccount', { type: 'add', name: 'a' })).toMatchObject({ ok: false, accounts: [{ name: 'A' }] });
  expect(await ask('editEdges', { type: 'rename', id: 1, name: 'x' })).toEqual({
    ok: false,
    message: 'That edge no longer exists.',
    edges: [],
  });
});

it('stores of the symbol grouping only what it is', async () => {
  // The extra field is accepted but not kept; an answer that still held it would fail the
  // comparison.
  expect(await ask('setSymbolGrouping', { groupMicros: true, more: 1 })).toEqual({ groupMicros: true });
});

it('keeps the study’s trades on the platform’s clock, so that a Trades list brings none twice', async () => {
  const zone = (platformZone: string) => ask('setTradingDay', { ...DEFAULT_TRADING_DAY, platformZone });
  await zone('Europe/Berlin');
  // The two trades differ in quantity, which tells them apart further down, and have their own
  // source ids.
  const reported = [1, 2].map((quantity) => importedTrade({ quantity, sourceId: `${quantity}|x` }));
  saveTrades(journal, reported, STUDY_SOURCE);
  // Finds the id of the trade with quantity 2. The fallback 0 is there for the types.
  const [id = 0] = listTrades(journal).flatMap((trade) => (trade.quantity === 2 ? trade.id : []));
  // Deleted and then purged, so the trade is gone from the list, but the journal still has to
  // recognise it when it is imported again.
  deleteTrades(journal, [id]);
  purgeTrades(journal, [id]);

  await zone('America/New_York');
  // In June Berlin is six hours ahead of New York, so an entry that read 09:30 there reads 03:30
  // after the change.
  const times = { entryTime: '2024-06-03T03:30:00', exitTime: '2024-06-03T03:35:00' };
  expect(listTrades(journal)).toMatchObject([
    {
      entryTime: `${times.entryTime}.000`,
      exitTime: `${times.exitTime}.000`,
      exits: [{ time: `${times.exitTime}.000` }],
    },
  ]);
  const listed = [1, 2].map((quantity) => importedTrade({ quantity, ...times }));
  // The trade with quantity 1 is found as a duplicate, and the purged one is blocked. The latter
  // works only if its remembered times have moved with the zone as well.
  expect(saveTrades(journal, listed, 'trades.txt')).toMatchObject({ added: 0, duplicates: 1, blocked: 1 });
});

it('joins what came twice because of a wrong time zone after a safety copy, or leaves the zone as it is', async () => {
  const zone = (platformZone: string) => ask('setTradingDay', { ...DEFAULT_TRADING_DAY, platformZone });
  await zone('Europe/Berlin');
  // The study's trade reads 15:30 under the wrong zone. Six hours earlier is 09:30, which makes it
  // the same trade as the one from the list.
  saveTrades(journal, [importedTrade({ entryTime: '2024-06-03T15:30:00', sourceId: '7|x' })], STUDY_SOURCE);
  saveTrades(journal, [importedTrade()], 'trades.txt');
  // Holds for one backup; the next one succeeds again by the answer set before each test.
  backUp.mockReturnValueOnce({ ok: false, message: 'The disk is full.' });
  expect(await zone('America/New_York')).toMatchObject({
    ok: false,
    message: 'The time zone stays as it was: the backup failed. The disk is full.',
    settings: { platformZone: 'Europe/Berlin' },
  });
  // After the failed copy nothing may be joined, so both trades are still there.
  expect(listTrades(journal)).toHaveLength(2);

  expect(await zone('America/New_York')).toMatchObject({ ok: true, settings: { platformZone: 'America/New_York' } });
  // One trade remains of the two, and it is measured anew.
  const [trade, ...others] = listTrades(journal);
  expect(others).toEqual([]);
  expect(measureTrades).toHaveBeenLastCalledWith([trade?.id]);
  await zone('Asia/Tokyo');
  // One failed and one successful copy. Moving on to Tokyo joins nothing and so makes no third,
  // just as the first change to Berlin made none.
  expect(backUp).toHaveBeenCalledTimes(2);
});

describe('commission changes', () => {
  it('are written after a safety copy, or not at all', async () => {
    const id = saveTestTrade(journal);
    await ask('setCommissionSettings', { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 2 });
    backUp.mockReturnValueOnce({ ok: false, message: 'The disk is full.' });
    expect(await ask('applyRecompute')).toEqual({
      ok: false,
      message: 'Nothing was changed: the backup failed. The disk is full.',
    });
    // The rate of 2 would have given another value, so 0 shows that nothing was written.
    expect(getTrade(journal, id)?.commission).toBe(0);

    // The rate rises from 2 to 3 between the first plan and the writing. The trade must end up
    // with 3, which proves that the plan is made again after the copy.
    backUp.mockImplementationOnce(() => {
      // The trader works on while the copy is made.
      setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 3 });
      return { ok: true };
    });
    expect(await ask('applyRecompute')).toEqual({ ok: true, changed: 1 });
    expect(getTrade(journal, id)?.commission).toBe(3);
    // The trade already has its commission, so the answer comes without a backup and the count
    // below stays at two.
    expect(await ask('applyRecompute')).toEqual({ ok: true, changed: 0 });
    expect(backUp).toHaveBeenCalledTimes(2);
  });
});

describe('the owner of a screenshot', () => {
  it('is made for a day only when asked', () => {
    const owner = { sessionDay: '2024-06-03' };
    // Without the third argument a day that has no record gives undefined, and looking it up must
    // not create one.
    expect(screenshotParent(journal, owner)).toBeUndefined();
    const made = screenshotParent(journal, owner, true);
    // The look-up now finds the owner made before instead of a second one.
    expect(screenshotParent(journal, owner)).toEqual(made);
  });

  // The cases are two owners at once, a trade that is not in the journal and a day that does not
  // exist.
  it.each([
    [{ tradeId: 1, sessionDay: '2024-06-03' }, 'Invalid screenshot owner'],
    [{ tradeId: 1 }, 'Unknown trade'],
    [{ sessionDay: '2024-02-30' }, 'Invalid date'],
  ])('can’t be %o', (owner, message) => {
    // Passing true shows that these are refused even when an owner may be made.
    expect(() => screenshotParent(journal, owner, true)).toThrow(message);
  });
});
