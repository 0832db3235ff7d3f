/*
 * Plays timelines of price files and checks at which moments a trade is measured again, and with
 * what result. The steps of a case share a journal, two data folders and the memory of
 * awaitedPrices, so their order matters. A step sets the clock, changes files, zone or memory, and
 * hands the ids that awaitedPrices answers to recomputeExcursions. Once that run is over, the
 * stored figures are compared, and they in turn decide what the trade waits for at the next step.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { setExcursionSettings, setTradingDay } from '../../store/settings';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { getTrade } from '../../store/trades/trades';
import { awaitedPrices } from './awaitedPrices';
import { excursionJob, recomputeExcursions, stopExcursionJob } from './excursionJob';
import { writePriceFile } from './testPriceFile';

let folder: string;
let journal: Journal;
/**
 * Kept from step to step, because it compares the files with what they held at the call before. A
 * new one stands for a program that was started again.
 */
let findAwaited: ReturnType<typeof awaitedPrices>;

beforeEach(() => {
  // Just the date is faked. The job and expect.poll go on in real time, so waiting for a run works
  // while the clock stands at a step's moment.
  vi.useFakeTimers({ toFake: ['Date'] });
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  mkdirSync(join(folder, 'other'));
  journal = openTestJournal();
  // With UTC, the trade's local times are the same moments as those that `at` gives for the price
  // files.
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'UTC' });
  // Two folders play two installs, so a contract may have a file in both, one of which goes on
  // when the other ends.
  setExcursionSettings(journal, { source: 'price', dataFolder: folder, extraDataFolders: [join(folder, 'other')] });
});
afterEach(() => {
  stopExcursionJob();
  journal.close();
  rmSync(folder, { recursive: true });
  vi.useRealTimers();
});

/** A time of June 2024: "3 15:30" is Monday the 3rd, half past three. */
function at(moment: string): number {
  // "3 15:30" becomes "03" and "15:30:00". A clock with seconds, such as "15:30:01", has its eight
  // characters already and stays as it is.
  const [day = '', clock = ''] = moment.split(' ');
  return Date.parse(`2024-06-${day.padStart(2, '0')}T${clock.padEnd(8, ':00')}Z`);
}

/** A price file from the 1st on: 5000 when the trade begins, its best price while it is open, and one after it. */
function writePrices(name: string, last: string, level = 5000): void {
  // With a last record at "3 15:29:57" the file holds 5000, 5000, 5002 and then 5000: the one of
  // 15:35 is left out. With "1 12:00" it holds nothing of the trade's time at all.
  const prices = [
    { time: at('1 00:00'), price: level },
    { time: at('3 15:20'), price: level },
    { time: at('3 15:25'), price: level + 2 },
    { time: at('3 15:35'), price: level + 4 },
  ].filter(({ time }) => time < at(last));
  writePriceFile(join(folder, name), [...prices, { time: at(last), price: level }]);
}

/**
 * What a step leaves out of its files and zone stays as it was. A missing `looks` or `figures` is
 * an expectation instead: no second look after the first step, and no figures.
 */
type Step = {
  at: string;
  /** What became of files since the last step: their last record and, where it isn't 5000, their level; null: gone. */
  files?: Record<string, [last: string, level?: number] | null>;
  /**
   * Forgets what the files held before, while the journal with its figures remains.
   */
  restart?: true;
  /** Another time zone of the platform. */
  zone?: string;
  /** Whether the trade is looked at again. */
  looks?: true;
  /** The file of its figures and how its tracking ended; missing without figures. */
  figures?: [file: string, end: string];
};

// A trade from 15:20 to 15:30 on the 3rd, followed until 16:30. It is measured when it comes in, at the first step.
it.each<{ name: string; contract?: string; source?: string; steps: Step[] }>([
  {
    name: 'its file is written late, and then beyond its tracking',
    steps: [
      { at: '3 15:30:01', files: { 'ESU24.scid': ['3 15:29:57'] } },
      { at: '3 15:31', files: { 'ESU24.scid': ['3 15:30:58'] }, looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 15:32', files: { 'ESU24.scid': ['3 15:31:58'] }, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:30:10', files: { 'ESU24.scid': ['3 16:30:08'] }, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:31:10', files: { 'ESU24.scid': ['3 16:31:08'] }, looks: true, figures: ['ESU24.scid', 'cap'] },
      { at: '3 16:32:10', files: { 'ESU24.scid': ['3 16:32:08'] }, figures: ['ESU24.scid', 'cap'] },
    ],
  },
  {
    name: 'an old file of its micro contract is there',
    contract: 'MESU4',
    steps: [
      { at: '3 15:30:01', files: { 'MESU24.scid': ['1 12:00'], 'ESU24.scid': ['3 15:29:57'] } },
      { at: '3 15:31', files: { 'ESU24.scid': ['3 15:30:58'] }, looks: true, figures: ['ESU24.scid', 'open'] },
    ],
  },
  {
    name: 'only the other install runs',
    steps: [
      { at: '3 15:30:01', files: { 'ESU24.scid': ['1 12:00'], 'other/ESU24-CME.scid': ['3 15:29:57'] } },
      {
        at: '3 15:31',
        files: { 'other/ESU24-CME.scid': ['3 15:30:58'] },
        looks: true,
        figures: ['ESU24-CME.scid', 'open'],
      },
    ],
  },
  {
    name: 'one install is closed while it is followed',
    steps: [
      {
        at: '3 16:00',
        files: { 'ESU24.scid': ['3 15:31'], 'other/ESU24-CME.scid': ['3 15:59'] },
        looks: true,
        figures: ['ESU24-CME.scid', 'open'],
      },
    ],
  },
  {
    name: 'one install is closed shortly before its exit',
    steps: [
      { at: '3 15:30:01', files: { 'ESU24.scid': ['3 15:29:30'], 'other/ESU24-CME.scid': ['3 15:29:57'] } },
      {
        at: '3 15:31',
        files: { 'other/ESU24-CME.scid': ['3 15:30:58'] },
        looks: true,
        figures: ['ESU24-CME.scid', 'open'],
      },
    ],
  },
  {
    name: 'its file ends shortly before its exit, and only a neighbouring month goes on',
    steps: [
      { at: '3 15:31', files: { 'ESU24.scid': ['3 15:29:30'], 'ESZ24.scid': ['3 15:30:58'] } },
      { at: '3 15:32', files: { 'ESZ24.scid': ['3 15:31:58'] }, looks: true },
      { at: '3 15:34', files: { 'ESZ24.scid': ['3 15:33:58'] } },
      { at: '3 15:35', files: { 'ESZ24.scid': ['3 15:34:58'] }, looks: true, figures: ['ESZ24.scid', 'open'] },
    ],
  },
  {
    name: 'its time zone is corrected',
    steps: [
      { at: '3 16:40', zone: 'America/Chicago', files: { 'ESU24.scid': ['3 16:39'] } },
      { at: '3 16:41' },
      { at: '3 16:42', zone: 'UTC', looks: true, figures: ['ESU24.scid', 'cap'] },
      { at: '3 16:43', figures: ['ESU24.scid', 'cap'] },
    ],
  },
  {
    name: 'the study reported it, and the PC is in another zone since',
    source: STUDY_SOURCE,
    steps: [
      { at: '3 15:30:01', files: { 'ESU24.scid': ['3 15:29:57'] } },
      {
        at: '3 15:31',
        zone: 'America/Chicago',
        files: { 'ESU24.scid': ['3 15:30:58'] },
        looks: true,
        figures: ['ESU24.scid', 'open'],
      },
    ],
  },
  {
    name: 'a holiday week follows, with the program closed',
    steps: [
      { at: '3 15:30:01', files: { 'ESU24.scid': ['3 15:29:59'] } },
      { at: '3 15:31' },
      { at: '12 08:00', restart: true },
      { at: '12 08:01', files: { 'ESU24.scid': ['12 08:00:30'] }, looks: true, figures: ['ESU24.scid', 'cap'] },
    ],
  },
  {
    name: 'the exchange’s break comes while it is followed',
    steps: [
      { at: '3 15:40', files: { 'ESU24.scid': ['3 15:39:58'] }, looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:31', files: { 'ESU24.scid': ['3 15:59:59'] }, looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:32', figures: ['ESU24.scid', 'open'] },
      { at: '3 17:01', files: { 'ESU24.scid': ['3 17:00:30'] }, looks: true, figures: ['ESU24.scid', 'cap'] },
    ],
  },
  {
    name: 'one install is closed shortly before its tracking ends',
    steps: [
      {
        at: '3 16:31',
        files: { 'ESU24.scid': ['3 16:28'], 'other/ESU24-CME.scid': ['3 16:30:58'] },
        looks: true,
        figures: ['ESU24.scid', 'open'],
      },
      { at: '3 16:32', looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:33', figures: ['ESU24.scid', 'open'] },
      {
        at: '3 16:36',
        files: { 'other/ESU24-CME.scid': ['3 16:35:58'] },
        looks: true,
        figures: ['ESU24-CME.scid', 'cap'],
      },
      { at: '3 16:37', figures: ['ESU24-CME.scid', 'cap'] },
    ],
  },
  {
    name: 'its file is gone when its tracking ends',
    steps: [
      { at: '3 15:40', files: { 'ESU24.scid': ['3 15:39'] }, looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:31', files: { 'ESU24.scid': null }, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:32', files: { 'ESU24.scid': ['3 16:29'] }, looks: true, figures: ['ESU24.scid', 'open'] },
      { at: '3 16:33', figures: ['ESU24.scid', 'open'] },
    ],
  },
  {
    name: 'a neighbouring month serves until its own file is there',
    steps: [
      { at: '3 17:00', files: { 'ESZ24.scid': ['3 16:59'] }, looks: true, figures: ['ESZ24.scid', 'cap'] },
      { at: '3 17:01', files: { 'ESU24.scid': ['2 12:00'] }, figures: ['ESZ24.scid', 'cap'] },
      { at: '3 17:02', files: { 'ESU24.scid': ['3 17:01'] }, looks: true, figures: ['ESU24.scid', 'cap'] },
      { at: '3 17:03', restart: true, figures: ['ESU24.scid', 'cap'] },
    ],
  },
  {
    name: 'its own file has other prices',
    steps: [
      { at: '3 15:40', files: { 'ESU24.scid': ['3 15:39', 5100] }, looks: true },
      { at: '3 15:41', files: { 'ESU24.scid': ['3 15:40', 5100] } },
      { at: '3 15:42', files: { 'ESU24.scid': ['3 15:41', 5100] }, restart: true },
    ],
  },
])('measures a trade as far as its prices go when $name', async ({ contract = 'ESU4', source, steps }) => {
  // The exit at 5001 lies between the 5000 and 5002 of the files. In a file at level 5100 neither
  // price occurs, and that case expects no figures, and no second look even after a restart.
  const exits = [{ quantity: 1, price: 5001, time: '2024-06-03T15:30:00' }];
  const times = { entryTime: '2024-06-03T15:20:00', exitTime: '2024-06-03T15:30:00' };
  const id = saveTestTrade(journal, { ...times, exits, contract, symbol: contract.slice(0, -2) }, source);
  findAwaited = awaitedPrices(journal);
  for (const [index, step] of steps.entries()) {
    // The clock comes first: awaitedPrices compares it with the moment before which a look is too
    // early. In the first case the file is past the end of the tracking at 16:30:10, but the trade
    // waits until 30 seconds after 16:30, so the look comes at 16:31:10.
    vi.setSystemTime(at(step.at));
    for (const [name, written] of Object.entries(step.files ?? {})) {
      if (written) writePrices(name, ...written);
      else rmSync(join(folder, name));
    }
    if (step.restart) findAwaited = awaitedPrices(journal);
    // Set before the question, as awaitedPrices drops its memory when the zone differs. From
    // Chicago to UTC the entry at 15:20 moves from 20:20 to 15:20 UTC, which a file up to 16:39
    // holds.
    if (step.zone) setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: step.zone });
    // The first step measures the trade directly, as one that just came in. awaitedPrices is first
    // asked at the second step, with an empty memory, so what the files hold by then counts as new
    // even if they haven't changed.
    const awaited = index === 0 ? [id] : await findAwaited();
    recomputeExcursions(journal, awaited);
    // The figures must be stored before the next step, because the waits are made from them, such
    // as from the end of an open tracking.
    await expect.poll(() => excursionJob().running).toBe(false);
    const trade = getTrade(journal, id);
    // Without figures this is null, as expected below. For a trade that is gone it would be
    // undefined, which toEqual tells from null.
    const figures = trade?.priceExcursion && [trade.priceExcursion.file, trade.postExit?.end];
    expect({ at: step.at, looks: awaited.length > 0, figures }).toEqual({
      at: step.at,
      looks: index === 0 || step.looks === true,
      figures: step.figures ?? null,
    });
  }
});
