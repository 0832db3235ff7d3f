/*
 * Runs the background job that measures trades against real price files in a temporary folder, and
 * checks what it stores in the journal and what it tells its notifier. A typical case saves
 * trades, writes a price file, starts a run with recomputeExcursions and waits until the job no
 * longer runs; several change the journal, the settings or the files while it is under way. The
 * job and its notifier are shared by the tests, so a test starts with a notifier of its own, and
 * the job is stopped before the journal is closed.
 */
import { copyFileSync, mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { DEFAULT_EXCURSION_SETTINGS, type ExcursionJob } from '../../../shared/trades/excursions';
import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { setExcursionSettings, setPostExitSettings, setTradingDay } from '../../store/settings';
import { importedTrade, openTestJournal, saveTestTrade } from '../../store/testJournal';
import { takeChangedStops } from '../../store/trades/changedStops';
import { deleteTrades, restoreTrades } from '../../store/trades/deletedTrades';
import { updateJournalFields } from '../../store/trades/journalFields';
import { saveTrades } from '../../store/trades/saveTrades';
import { getTrade, listTrades } from '../../store/trades/trades';
import { applyZoneCorrection, planZoneCorrection } from '../../store/zoneCorrection/correctZone';
import { awaitedPrices } from './awaitedPrices';
import {
  excursionJob,
  recomputeExcursions,
  setExcursionNotifier,
  startPostExitChecks,
  stopExcursionJob,
} from './excursionJob';
import { excursionRows } from './excursionRows';
import { openPriceSource, priceDataFor } from './priceDataFor';
import { savePriceData } from './savePriceData';
import { writePriceFile } from './testPriceFile';
import { tradePnlPath } from './tradePnlPath';

const DAY = '2024-06-03T';
const at = (clock: string) => Date.parse(`${DAY}${clock}Z`);

let folder: string;
let journal: Journal;
const pushed: ExcursionJob[] = [];
const log = vi.spyOn(console, 'error');

beforeEach(() => {
  // setInterval is faked too, so the checks of startPostExitChecks come when a test advances the
  // clock. setTimeout and setImmediate stay real for expect.poll and for waiting.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: at('15:40:00') });
  log.mockReset();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openTestJournal();
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'UTC' });
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: folder });
  setExcursionNotifier((job) => pushed.push(job));
  pushed.length = 0;
});
afterEach(() => {
  stopExcursionJob();
  journal.close();
  // One test removes the folder itself; without `force` this would then throw.
  rmSync(folder, { recursive: true, force: true });
  vi.useRealTimers();
});

/** A trade of 5000 from 15:20 to 15:30, followed until 16:30. */
function saveTrade(fields: Parameters<typeof saveTestTrade>[1] = {}): number {
  const exitTime = `${DAY}15:30:00`;
  const exits = [{ quantity: 1, price: 5001, time: exitTime }];
  return saveTestTrade(journal, { entryTime: `${DAY}15:20:00`, exitTime, exits, ...fields });
}

function writePrices(last: string): void {
  // The prices rise by one a record: 5000, 5001, 5002 at 15:25 and 5003 at the last. From an entry
  // at 5000 to the exit at 15:30 the best is 5002, thus 2 points * 50 = 100 for one contract, if
  // the last record comes after the exit.
  const clocks = ['15:00:00', '15:20:00', '15:25:00', last];
  writePriceFile(
    join(folder, 'ESU24-CME.scid'),
    clocks.map((clock, index) => ({ time: at(clock), price: 5000 + index })),
  );
}

const finished = () => expect.poll(() => excursionJob().running).toBe(false);

it('measures the trades that are given and tells how far it is', async () => {
  writePrices('17:00:00');
  const [first, second, deleted] = [1, 2, 3].map((quantity) => saveTrade({ quantity })) as [number, number, number];
  const other = saveTrade({ contract: 'ESU4', account: 'Other', symbol: 'XYZ' });

  // No trade has the id 999, so two of the three are counted.
  const ids = [first, deleted, 999];
  expect(recomputeExcursions(journal, ids)).toEqual({ running: true, done: 0, total: 2, found: 0, missing: 0 });
  // Joins the run under way: `deleted` is queued already, so two more make 4.
  expect(recomputeExcursions(journal, [deleted, second, other]).total).toBe(4);
  deleteTrades(journal, [deleted]);
  await finished();

  // The trade that was deleted in the queue still counts as done, but as missing, like the one of
  // XYZ.
  expect(excursionJob()).toEqual({ running: false, done: 4, total: 4, found: 2, missing: 2 });
  expect(pushed[0]).toMatchObject({ running: true, done: 0 });
  expect(pushed.at(-1)).toEqual(excursionJob());
  expect(getTrade(journal, second)).toMatchObject({
    priceExcursion: { mfe: 200, mae: 0, file: 'ESU24-CME.scid' }, // 2 points * 50 * 2
    postExit: { end: 'cap', until: at('16:30:00') },
  });
  expect(getTrade(journal, other)?.priceExcursion).toBeNull();
});

it('answers and pushes nothing new without a Data folder or without trades', () => {
  const before = excursionJob();
  expect(recomputeExcursions(journal, [])).toBe(before);
  saveTrade();
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: join(folder, 'gone') });
  expect(recomputeExcursions(journal)).toBe(before);
  expect(pushed).toEqual([]);
});

it('stores nothing for a trade that was edited while its prices were read', async () => {
  writePrices('17:00:00');
  const [id, other] = [saveTrade(), saveTrade({ quantity: 2 })];
  const source = await openPriceSource(journal, [folder]);
  // Reads the prices without the job, which leaves room for an edit between reading and saving.
  const measured = await Promise.all(
    excursionRows(journal, [id, other]).map(async (row) => {
      const data = await priceDataFor(row, source);
      if (!data.ok) throw new Error(data.reason);
      return { row, data, checked: new Date() };
    }),
  );
  // The row in `measured` now names another contract than the trade has. Its figures must not be
  // stored, and savePriceData answers the id of the trade that it left out.
  journal.prepare("UPDATE trades SET contract = 'NQU4', symbol = 'NQ' WHERE id = ?").run(id);
  expect(savePriceData(journal, measured)).toEqual([id]);
  expect(getTrade(journal, id)?.priceExcursion).toBeNull();
  expect(getTrade(journal, other)?.priceExcursion).not.toBeNull();
});

it('measures a trade again whose stop was moved while its prices were read', async () => {
  writePrices('17:00:00');
  const [first, moved] = [saveTrade(), saveTrade({ quantity: 2 })];
  const moveStop = vi.fn().mockImplementationOnce(() => {
    journal.prepare('UPDATE trades SET stop_override = 5001 WHERE id = ?').run(moved);
  });
  setExcursionNotifier(({ done }) => {
    // The job takes the next trade before this gets its turn.
    if (done === 1) queueMicrotask(moveStop);
  });
  recomputeExcursions(journal, [first, moved]);
  await finished();
  // Two trades make three looks: the one whose stop moved is first dropped as missing, then
  // measured again and found.
  expect(excursionJob()).toEqual({ running: false, done: 3, total: 3, found: 2, missing: 1 });
  // Without a stop the same trade ends at 'cap', as in the first test, so 'stop' shows that the
  // new one was used.
  expect(getTrade(journal, moved)?.postExit).toMatchObject({ end: 'stop' });
});

it('follows a trade again after its exit when the study reports its stop later', async () => {
  writePrices('17:00:00');
  const exitTime = `${DAY}15:30:00`;
  const listed = importedTrade({
    entryTime: `${DAY}15:20:00`,
    exitTime,
    exits: [{ quantity: 1, price: 4999, time: exitTime }],
    exitPrice: 4999,
    grossPnl: -50,
  });
  const stop = startPostExitChecks(journal);
  const id = saveTrade(listed);
  recomputeExcursions(journal, [id]);
  await finished();
  expect(getTrade(journal, id)?.postExit).toMatchObject({ end: 'cap' });

  // The study reports the trade that is there already, now with a stop at its exit price. The
  // stored figures came from a trade without one, so they are due again, and the check a minute
  // later has to notice it.
  saveTrades(journal, [{ ...listed, sourceId: '1|x', stopPrice: 4999 }], STUDY_SOURCE);
  vi.advanceTimersByTime(60_000);
  await expect.poll(() => getTrade(journal, id)?.postExit).toMatchObject({ end: 'stop' });
  stop();
});

it('follows a trade again after its exit when its stop was typed right before the program ended', async () => {
  writePrices('17:00:00');
  const id = saveTrade();
  recomputeExcursions(journal, [id]);
  await finished();
  updateJournalFields(journal, id, { stopOverride: 4990 });
  // What the connection has noted goes with it.
  takeChangedStops(journal);
  // A new awaitedPrices has no memory and the connection's note is gone, so the trade can be found
  // by what the journal has stored alone.
  expect(await awaitedPrices(journal)()).toEqual([id]);
});

it('takes over new folders and settings before the next trade', async () => {
  writePrices('17:00:00');
  const other = join(folder, 'other');
  mkdirSync(other);
  // The copy has another name for the same contract month, so the stored file name tells which
  // folder was read.
  copyFileSync(join(folder, 'ESU24-CME.scid'), join(other, 'ESU4.scid'));
  const ids = [1, 2].map((quantity) => saveTrade({ quantity }));
  // Changes the settings between the first trade and the second. The first keeps its cap of 60
  // minutes, up to 16:30, and the second gets 10 minutes, up to 15:40.
  setExcursionNotifier(({ done }) => {
    if (done !== 1) return;
    setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: other });
    setPostExitSettings(journal, { capMinutes: 10 });
  });
  recomputeExcursions(journal, ids);
  await finished();
  expect(ids.map((id) => getTrade(journal, id))).toMatchObject([
    { priceExcursion: { file: 'ESU24-CME.scid' }, postExit: { until: at('16:30:00') } },
    { priceExcursion: { file: 'ESU4.scid' }, postExit: { until: at('15:40:00') } },
  ]);
});

it('takes over settings that change while it lists the price files', async () => {
  writePrices('17:00:00');
  const id = saveTrade();
  recomputeExcursions(journal, [id]);
  setPostExitSettings(journal, { capMinutes: 10 });
  await finished();
  expect(getTrade(journal, id)?.postExit).toMatchObject({ until: at('15:40:00') });
});

it('lets other work in between trades without a price file', async () => {
  const ids = [1, 2, 3].map((quantity) => saveTrade({ quantity }));
  const wasRunning = new Promise((resolve) => {
    setExcursionNotifier(({ done }) => {
      // setImmediate waits for a turn of the event loop. Had the job gone through all three trades
      // in microtasks alone, it would be over by then and `running` false.
      if (done === 1) setImmediate(() => resolve(excursionJob().running));
    });
  });
  recomputeExcursions(journal, ids);
  expect(await wasRunning).toBe(true);
  await finished();
});

it('goes on after a price file that can’t be read', async () => {
  log.mockImplementation(() => {});
  writePrices('17:00:00');
  const unreadable = saveTrade({ symbol: 'NQ', contract: 'NQU4' });
  // A folder by the name of a price file is listed like one, but fails when it is to be read.
  mkdirSync(join(folder, 'NQU24.scid'));
  recomputeExcursions(journal, [unreadable, saveTrade()]);
  await finished();
  expect(excursionJob()).toMatchObject({ found: 1, missing: 1 });
  expect(log).toHaveBeenCalledExactlyOnceWith(
    `MFE / MAE from price data failed for trade ${unreadable}`,
    expect.any(Error),
  );
});

it('tries a file that can’t be read once more, and not for ever', async () => {
  log.mockImplementation(() => {});
  mkdirSync(join(folder, 'ESU24.scid'));
  const stop = startPostExitChecks(journal);
  recomputeExcursions(journal, [saveTrade()]);
  await finished();
  for (const _minute of [1, 2, 3]) {
    vi.advanceTimersByTime(60_000);
    // The second failure comes with the first check. In later rounds this passes at once, so the
    // 50 ms of real time give a third try the chance to show up in the log.
    await expect.poll(() => log).toHaveBeenCalledTimes(2);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  expect(log).toHaveBeenCalledTimes(2);
  stop();
});

it('ends a run whose Data folder can’t be listed, and works again afterwards', async () => {
  log.mockImplementation(() => {});
  writePrices('17:00:00');
  const id = saveTrade();
  const file = join(folder, 'ESU24-CME.scid');
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: file });
  recomputeExcursions(journal, [id]);
  await finished();
  expect(excursionJob()).toEqual({ running: false, done: 1, total: 1, found: 0, missing: 1 });

  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: folder });
  recomputeExcursions(journal, [id]);
  await finished();
  expect(excursionJob().found).toBe(1);
});

it('gives up silently when the journal is about to close', async () => {
  writePrices('17:00:00');
  const closing = journal;
  recomputeExcursions(
    closing,
    [1, 2, 3].map((quantity) => saveTrade({ quantity })),
  );
  // Lets the run get under way, so that it is stopped in the middle of its work and not before it.
  await new Promise(setImmediate);
  // Stopped first: work that still went on would otherwise meet a closed journal.
  stopExcursionJob();
  closing.close();
  const pushes = pushed.length;
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(log).not.toHaveBeenCalled();
  expect(pushed).toHaveLength(pushes);
  journal = openTestJournal();
});

it.each([
  { name: 'ends before it', before: () => writePrices('15:29:57'), seconds: 5 },
  { name: 'is locked', before: () => mkdirSync(join(folder, 'ESU24-CME.scid')), seconds: 60 },
])('measures a trade again whose price file $name, within $seconds seconds', async ({ before, seconds }) => {
  log.mockImplementation(() => {});
  vi.setSystemTime(at('15:30:01'));
  before();
  const stop = startPostExitChecks(journal);
  const id = saveTrade();
  recomputeExcursions(journal, [id]);
  await finished();
  expect(excursionJob()).toMatchObject({ missing: 1 });

  rmSync(join(folder, 'ESU24-CME.scid'), { recursive: true });
  writePrices('15:31:00');
  vi.advanceTimersByTime(seconds * 1000);
  await expect.poll(() => getTrade(journal, id)?.priceExcursion).toMatchObject({ mfe: 100 }); // 2 points * 50
  stop();
});

it('measures a listed trade anew when its time zone is corrected, and keeps its figures until there are new ones', async () => {
  // The trade's local times stay and the zone decides their moments, so the zones pick different
  // records of these six, which rise from 5000 at 14:00 to 5005 at 17:00.
  const clocks = ['14:00:00', '15:20:00', '15:25:00', '16:20:00', '16:25:00', '17:00:00'];
  const prices = clocks.map((clock, index) => ({ time: at(clock), price: 5000 + index }));
  writePriceFile(join(folder, 'ESU24-CME.scid'), prices);
  const id = saveTrade();
  const correctZone = (platformZone: string) =>
    applyZoneCorrection(journal, planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone }));
  // The stored MFE and the highest point of the P&L path are taken together, as both must come
  // from the same moments. In place of the highest point stands false when there is no path.
  const measured = async (ids: number[]) => {
    recomputeExcursions(journal, ids);
    await finished();
    const path = await tradePnlPath(journal, id);
    return [getTrade(journal, id)?.priceExcursion?.mfe, path.ok && Math.max(...path.points.map(([, pnl]) => pnl))];
  };
  expect(await measured([id])).toEqual([100, 100]); // 2 points * 50, from 15:20 UTC
  // Berlin is two hours ahead of UTC in June, so the entry falls before the first record at 14:00
  // and the old figures stay.
  expect(await measured(correctZone('Europe/Berlin'))).toEqual([100, 100]); // no prices at 13:20
  // Despite its plus, Etc/GMT+1 is an hour behind UTC: 15:20 there is 16:20 UTC, and 5004 at 16:25
  // is the best price.
  expect(await measured(correctZone('Etc/GMT+1'))).toEqual([200, 200]); // 4 points * 50, from 16:20

  // The program ends before the trade is measured, and starts again next year.
  correctZone('UTC');
  // A year is more than the 100 days for which prices are awaited, so the trade comes up for its
  // outdated figures alone.
  vi.setSystemTime('2025-06-03');
  expect(await measured(await awaitedPrices(journal)())).toEqual([100, 100]);
  expect(await measured(correctZone('Europe/Berlin'))).toEqual([100, 100]);
  const findAwaited = awaitedPrices(journal);
  expect(await findAwaited()).toEqual([]);

  deleteTrades(journal, [id]);
  correctZone('Etc/GMT+1');
  expect(await findAwaited()).toEqual([]);
  restoreTrades(journal, [id]);
  expect(await measured(await findAwaited())).toEqual([200, 200]);
  expect(await findAwaited()).toEqual([]);
});

it('measures a trade of the study at its moments wherever the PC is, and anew when the right day ends later', async () => {
  const prices = ['15:20:00', '15:25:00', '15:45:00', '16:15:00', '17:00:00'].map((clock, index) => ({
    time: at(clock),
    price: 5000 + index,
  }));
  writePriceFile(join(folder, 'ESU24-CME.scid'), prices);
  const exitTime = `${DAY}15:30:00`;
  const exits = [{ quantity: 1, price: 5001, time: exitTime }];
  saveTrades(journal, [importedTrade({ entryTime: `${DAY}15:20:00`, exitTime, exits, sourceId: '7|x' })], STUDY_SOURCE);
  const measured = async (ids?: number[]) => {
    recomputeExcursions(journal, ids);
    await finished();
    const { priceExcursion, postExit } = listTrades(journal)[0] ?? {};
    return [priceExcursion?.mfe, postExit?.ticks, postExit?.end];
  };
  // The trader travels: there the day ends at 16:00 UTC.
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'Asia/Singapore' });
  expect(await measured()).toEqual([50, 4, 'day']); // 1 point * 50; from 5001 to 5002
  const correction = planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'UTC' });
  // The moments of a study's trade don't move with the zone, so its MFE stays 50. The later end of
  // the day lets the tracking reach 16:15, where 5003 is 2 points, or 8 ticks, above the exit.
  expect(await measured(applyZoneCorrection(journal, correction))).toEqual([50, 8, 'cap']);
});

it('keeps the P&L path of a finished trade for the time without its prices', async () => {
  writePrices('16:00:00');
  const id = saveTrade();
  recomputeExcursions(journal, [id]);
  await finished();
  const stored = () => journal.prepare('SELECT COUNT(*) FROM trade_pnl_paths').pluck().get();
  expect(await tradePnlPath(journal, id)).toMatchObject({ ok: true });
  // The tracking runs to 16:30 and the file ends at 16:00, so the path is answered but not kept.
  expect(stored()).toBe(0);

  writePrices('17:00:00');
  recomputeExcursions(journal, [id]);
  await finished();
  expect(stored()).toBe(1);
  const path = await tradePnlPath(journal, id);
  rmSync(folder, { recursive: true });
  expect(await tradePnlPath(journal, id)).toEqual(path);

  // A changed stop matters just for the time after the exit, so that part is dropped. A changed
  // entry price leaves nothing of the stored path valid, and without a folder there is no new one.
  journal.prepare('UPDATE trades SET stop_override = 4990 WHERE id = ?').run(id);
  expect(await tradePnlPath(journal, id)).toEqual({ ...path, after: [] });
  journal.prepare('UPDATE trades SET entry_price = 4990 WHERE id = ?').run(id);
  expect(await tradePnlPath(journal, id)).toEqual({ ok: false, reason: 'no-folder' });
});
