/*
 * Runs trades through priceDataFor against real price files, which each test writes into a
 * temporary folder of its own. The choice of the file, the scaling of its prices, the extremes,
 * the time after the exit and the P&L path are thus tested together. Most tests change a few
 * fields of one long trade and call found, or measured where a refusal is expected. The records
 * have to reach from the entry to the exit, or the file is passed over.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { ExcursionRow } from './excursionRows';
import type { PostExitWindow } from './postExitWindow';
import { type PriceSource, priceDataFor } from './priceDataFor';
import { indexPriceFolders } from './priceFileIndex';
import { type TestRecord, writePriceFile } from './testPriceFile';

let folder: string;
/**
 * Shared by the calls within one test, so that a second call meets what the first one learned
 * about the files; each test starts with an empty map.
 */
let landmarks: PriceSource['landmarks'];
beforeEach(() => {
  landmarks = new Map();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

const DAY = '2024-12-02T';
const at = (clock: string) => Date.parse(`${DAY}${clock}Z`);
/** Records by their clock: a bar [clock, high, low] or a single trade [clock, price]. */
const prices = (...records: [clock: string, high: number, low?: number][]): TestRecord[] =>
  records.map(([clock, high, low]) =>
    low === undefined ? { time: at(clock), price: high } : { time: at(clock), high, low },
  );

/** Long 2 ES from 5800, out at 5802 a minute later: 2 points * 50 * 2 contracts. */
const LONG: ExcursionRow = {
  id: 1,
  symbol: 'ES',
  contract: 'ESZ24',
  direction: 'long',
  entryTime: `${DAY}10:00:00`,
  quantity: 2,
  entryPrice: 5800,
  exits: [{ quantity: 2, price: 5802, time: `${DAY}10:01:00` }],
  grossPnl: 200,
  exitPrice: 5802,
  stopPrice: null,
  zone: 'UTC',
};
/**
 * The exit at 10:01 plus 60 minutes. The tests give the window directly, so no settings are read.
 */
const WINDOW: PostExitWindow = { until: at('11:01:00'), capEnds: true };

/**
 * The folder is indexed anew at each call, so a file written between two calls is seen by the
 * second.
 */
async function measured(trade: Partial<ExcursionRow>, window: Partial<PostExitWindow> = {}) {
  const index = await indexPriceFolders([folder]);
  const source = { index, windowOf: () => ({ ...WINDOW, ...window }), landmarks };
  return priceDataFor({ ...LONG, ...trade }, source);
}

/**
 * For tests that expect prices: a refusal fails with its reason instead of a puzzling mismatch
 * further on.
 */
async function found(trade: Partial<ExcursionRow>, window?: Partial<PostExitWindow>) {
  const data = await measured(trade, window);
  if (!data.ok) throw new Error(data.reason);
  return data;
}

describe('MFE and MAE', () => {
  // Out 2 points below the entry, so the short trade earns the same 200 as the long one and
  // grossPnl can stay.
  const SHORT: Partial<ExcursionRow> = {
    direction: 'short',
    exits: [{ quantity: 2, price: 5798, time: `${DAY}10:01:00` }],
    exitPrice: 5798,
  };
  // The later exit is listed first, so the result must not depend on the order of the list. 2
  // points * 50 and 1 point * 50 make the 150.
  const HALVES: Partial<ExcursionRow> = {
    exits: [
      { quantity: 1, price: 5802, time: `${DAY}10:01:00` },
      { quantity: 1, price: 5801, time: `${DAY}10:00:30` },
    ],
    grossPnl: 150,
  };
  it.each<{ name: string; trade: Partial<ExcursionRow>; records: TestRecord[]; mfe: number; mae: number }>([
    {
      name: 'are the best and worst open profit',
      trade: {},
      records: prices(['10:00:00', 5800.25, 5799.75], ['10:00:20', 5804, 5801], ['10:00:40', 5797.5]),
      mfe: 400, // 4 points * 50 * 2
      mae: -250, // 2.5 points * 50 * 2
    },
    {
      name: 'turn round for a short trade',
      trade: SHORT,
      records: prices(['10:00:00', 5800.25, 5799.75], ['10:00:20', 5804, 5801], ['10:00:40', 5797.5]),
      mfe: 250,
      mae: -400,
    },
    {
      name: 'leave the worst at nothing when the price never went against the trade',
      trade: {},
      records: prices(['10:00:00', 5800], ['10:00:30', 5803]),
      mfe: 300,
      mae: 0,
    },
    {
      name: 'are never better or worse than the trade’s own result',
      trade: { grossPnl: -30 },
      records: prices(['10:00:00', 5800], ['10:00:30', 5800.25]),
      mfe: 25,
      mae: -30,
    },
    {
      name: 'count what is still open, all of it at the very moment of an exit',
      trade: HALVES,
      records: prices(['10:00:00', 5800], ['10:00:30', 5799], ['10:00:31', 5798.5], ['10:00:32', 5803.5]),
      mfe: 175, // 3.5 points * 50 * 1
      mae: -100, // 1 point * 50 * 2; then 1.5 points * 50 * 1
    },
    {
      name: 'take no price from after the last exit',
      trade: {},
      records: prices(['10:00:00', 5800], ['10:01:00', 5802.5], ['10:01:01', 5810], ['10:01:02', 5790]),
      mfe: 250,
      mae: 0,
    },
    {
      name: 'are those of its second when the trade began and ended within it',
      trade: { exits: [{ quantity: 2, price: 5802, time: `${DAY}10:00:00` }] },
      records: prices(['09:59:59', 5790], ['10:00:00.2', 5802.5, 5799.5], ['10:00:01', 5810]),
      mfe: 250, // 2.5 points * 50 * 2
      mae: -50,
    },
  ])('$name', async ({ trade, records, mfe, mae }) => {
    // The record at 12:00 makes the file reach past the exit and past the window's end at 11:01.
    // Without it, files whose last record lies before 10:01 would not cover the trade. Its own
    // price is too late to count.
    writePriceFile(join(folder, 'ESZ24-CME.scid'), [...records, ...prices(['12:00:00', 5800])]);
    expect((await found(trade)).excursion).toEqual({ mfe, mae, file: 'ESZ24-CME.scid' });
  });
});

describe('after the exit', () => {
  // These two records cover the trade itself; what follows the exit is in LATER.
  const OPEN = prices(['10:00:00', 5800], ['10:01:00', 5802]);
  // The record at 10:20 holds both the highest and the lowest price, so one set of records serves
  // long trades, short trades and a stop at 5799. For the long trade, 5806 is 4 points or 16 ticks
  // above the exit, and 10:20 is 1140 seconds after it.
  const LATER = prices(['10:05:00', 5804.25, 5801], ['10:20:00', 5806, 5799], ['10:40:00', 5803]);
  it.each<{
    name: string;
    trade?: Partial<ExcursionRow>;
    window?: Partial<PostExitWindow>;
    last?: string;
    expected: object;
  }>([
    {
      name: 'the best price counts for the whole position',
      expected: { bestPrice: 5806, ticks: 16, dollars: 400, secondsToBest: 1140, end: 'cap', until: WINDOW.until },
    },
    { name: 'tracking can end with the trading day', window: { capEnds: false }, expected: { end: 'day' } },
    { name: 'it is still open while prices are missing', last: '11:00:59', expected: { ticks: 16, end: 'open' } },
    {
      name: 'a price at the very end counts, one after it does not',
      window: { until: at('10:05:00') },
      expected: { bestPrice: 5804.25, secondsToBest: 240 },
    },
    {
      name: 'a touched stop ends it before the best price of the same record',
      trade: { stopPrice: 5799 },
      expected: { bestPrice: 5804.25, ticks: 9, dollars: 225, end: 'stop' },
    },
    {
      name: 'a trade that was stopped out is not followed',
      trade: { stopPrice: 5802 },
      expected: { bestPrice: 5802, ticks: 0, dollars: 0, secondsToBest: 0, end: 'stop' },
    },
    {
      name: 'a short trade looks for the lowest price',
      trade: { direction: 'short', stopPrice: 5806.25 },
      expected: { bestPrice: 5799, ticks: 12, end: 'cap' },
    },
  ])('$name', async ({ trade = {}, window, last = '11:01:00', expected }) => {
    // By default the last record falls exactly on the window's end, which is just enough for the
    // tracking to be over. One second less, at 11:00:59, and the end is still open.
    writePriceFile(join(folder, 'ESZ24.scid'), [...OPEN, ...LATER, ...prices([last, 5802])]);
    expect((await found(trade, window)).postExit).toMatchObject(expected);
  });

  // A 32-bit float can't hold 2651.3 exactly, so the reader has to bring stored prices back to
  // their tick before they are compared or subtracted.
  it('counts whole ticks although the file rounds its prices', async () => {
    const gold = { symbol: 'GC', contract: 'GCZ24', entryPrice: 2649.9, exitPrice: 2650.1, quantity: 1 };
    const exits = [{ quantity: 1, price: 2650.1, time: `${DAY}10:01:00` }];
    writePriceFile(
      join(folder, 'GCZ24.scid'),
      prices(
        ['10:00:00', 2649.9],
        ['10:01:00', 2650.1],
        ['10:05:00', 2651.3],
        ['10:06:00', 2648.3],
        ['12:00:00', 2650],
      ),
    );
    // From 2650.1 to 2651.3 are 12 ticks of 0.1, worth 10 dollars each for one contract. The fall
    // at 10:06 ends nothing here, as this trade has no stop.
    expect((await found({ ...gold, exits })).postExit).toMatchObject({ bestPrice: 2651.3, ticks: 12, dollars: 120 });
    // The low at 2648.3 is the stop and not a fraction above it.
    expect((await found({ ...gold, exits, stopPrice: 2648.3 })).postExit.end).toBe('stop');
  });
});

describe('the price file', () => {
  // Spans the trade with room on both sides and moves by a thousandth within it, so whether such a
  // file is taken depends on its price level.
  const covering = (price: number) =>
    prices(['09:00:00', price], ['10:00:00', price], ['10:00:30', price * 1.001], ['12:00:00', price]);

  it('may hold its prices as whole numbers', async () => {
    // 580000 against an entry at 5800 gives a scale of 100, so 580400 is read as 5804: 4 points *
    // 50 * 2.
    writePriceFile(
      join(folder, 'ESZ24.scid'),
      prices(['10:00:00', 580_000], ['10:00:30', 580_400], ['12:00:00', 580_000]),
    );
    expect((await found({})).excursion.mfe).toBe(400);
  });

  it('is the next one that covers the trade at its price', async () => {
    // Each file before the last fails in its own way: this one begins a second after the entry,
    // the twin's prices are 58 points off where 0.2 percent allows 11.6, and the third is empty.
    writePriceFile(join(folder, 'ESZ24.scid'), prices(['10:00:01', 5800], ['12:00:00', 5800]));
    writePriceFile(join(folder, 'MESZ24.scid'), covering(5858));
    writePriceFile(join(folder, 'ESU24.scid'), []);
    writePriceFile(join(folder, 'ESH25.scid'), covering(5800));
    expect((await found({})).excursion.file).toBe('ESH25.scid');
  });

  it('holds a trade scaled in far from its first price, among the prices until its exit', async () => {
    // 1 contract at 5800 and 1 at 5760.
    const scaledIn = {
      entryPrice: 5780,
      exits: [{ quantity: 2, price: 5770, time: `${DAY}10:01:00` }],
      grossPnl: -1000,
    };
    // The first price is 20 points from the average entry of 5780, more than the 11.56 that count
    // as near, but 5780 lies between the 5750 and 5800 traded before the exit.
    const records = prices(['10:00:00', 5800], ['10:00:30', 5750], ['10:01:00', 5770], ['12:00:00', 5800]);
    writePriceFile(join(folder, 'ESH25.scid'), records);
    // In a file of another month the first record has to be at the entry price, so the same
    // records are refused here and accepted below under the trade's own month.
    expect(await measured(scaledIn)).toMatchObject({ ok: false, reason: 'no-prices' });
    writePriceFile(join(folder, 'ESZ24.scid'), records);
    expect((await found(scaledIn)).excursion).toMatchObject({ mfe: 2000, mae: -3000 }); // 20 and 30 points * 50 * 2
    // Even the own month's file has to reach the entry price at some time: its lowest price, 5750,
    // is 20 points above 5730.
    expect(await measured({ ...scaledIn, entryPrice: 5730 })).toMatchObject({ ok: false, reason: 'no-prices' });
  });

  it('is told of when it does not cover the trade', async () => {
    // Ends one second before the exit, which is enough to leave the trade uncovered. The gap names
    // this file and not the later month's, as it is the first one tried.
    writePriceFile(join(folder, 'ESZ24.scid'), prices(['08:00:00', 5800], ['10:00:59', 5800]));
    writePriceFile(join(folder, 'ESH25.scid'), prices(['11:00:00', 5800]));
    const [from, to, first, last] = ['10:00:00', '10:01:00', '08:00:00', '10:00:59'].map(at);
    // On the second call the later month's file can be skipped without opening it, since it is
    // known to begin after the entry. The answer has to stay the same.
    const gap = { from, to, file: 'ESZ24.scid', first, last };
    // The second time it is known where the files begin.
    for (const _time of [1, 2]) expect(await measured({})).toEqual({ ok: false, reason: 'no-prices', gap });
  });

  // These refusals carry no gap, because they are given before a file is opened. The file written
  // below would fit the unchanged trade, so each reason comes from the changed fields.
  it.each([
    { name: 'an unknown product', trade: { symbol: 'XYZ' }, reason: 'unknown-product' },
    { name: 'no file of the contract', trade: { symbol: 'NQ', contract: 'NQZ24' }, reason: 'no-file' },
    { name: 'times that can’t be read', trade: { entryTime: 'yesterday' }, reason: 'no-prices' },
  ])('is missing for $name', async ({ trade, reason }) => {
    writePriceFile(join(folder, 'ESZ24.scid'), covering(5800));
    expect(await measured(trade)).toEqual({ ok: false, reason });
  });
});

describe('the P&L path', () => {
  it('has the entry, every exit and the extremes between them, on the platform’s clock', async () => {
    const exits = [
      { quantity: 1, price: 5802, time: `${DAY}10:00:30` },
      { quantity: 1, price: 5804, time: `${DAY}10:01:00` },
    ];
    // The records are in UTC, five hours ahead of New York in December: 15:00 here is the entry at
    // 10:00 on the trade's clock.
    writePriceFile(
      join(folder, 'ESZ24.scid'),
      prices(
        ['15:00:00', 5800],
        ['15:00:10', 5801, 5799],
        ['15:00:40', 5803],
        ['15:01:30', 5805, 5804],
        ['17:00:00', 5800],
      ),
    );
    const index = await indexPriceFolders([folder]);
    // The window is in UTC like the records; only the finished path is moved to the platform's
    // clock.
    const windowOf = () => ({ until: at('15:02:00'), capEnds: true });
    const source = { index, windowOf, landmarks: new Map() };
    const zone = 'America/New_York';
    const data = await priceDataFor({ ...LONG, zone, exits, exitPrice: 5803, grossPnl: 300 }, source);
    // At 10:00:10 both contracts are open, so one point either way is 100. A record with two
    // prices gives two points of the same time, one with a single price gives one.
    expect(data.ok && data.path).toEqual({
      ok: true,
      file: 'ESZ24.scid',
      points: [
        [at('10:00:00'), 0],
        [at('10:00:00'), 0],
        [at('10:00:10'), -100],
        [at('10:00:10'), 100],
        [at('10:00:30'), 200], // 100 taken and 2 points * 50 open
        [at('10:00:40'), 250], // 100 taken and 3 points * 50 open
        [at('10:01:00'), 300],
      ],
      markers: [
        { time: at('10:00:00'), pnl: 0, kind: 'entry', quantity: 2 },
        { time: at('10:00:30'), pnl: 200, kind: 'partial', quantity: 1 },
        { time: at('10:01:00'), pnl: 300, kind: 'close', quantity: 1 },
      ],
      after: [
        [at('10:01:00'), 300],
        [at('10:01:30'), 400], // 1 point * 50 * 2 above the average exit
        [at('10:01:30'), 500],
      ],
    });
  });

  it('ends at the stop, at its price', async () => {
    // The average exit of 5798 is 2 points below the entry, which makes 200 for both contracts.
    const short = { direction: 'short', exitPrice: 5798, stopPrice: 5803 } as const;
    const exits = [
      { quantity: 1, price: 5798, time: `${DAY}10:01:00` },
      { quantity: 1, price: 5798, time: `${DAY}10:01:00` },
    ];
    // The record at 10:03 passes the stop and also holds 5790, a far better price. The path has to
    // show neither that nor the 5780 that follows.
    writePriceFile(
      join(folder, 'ESZ24.scid'),
      prices(['10:00:00', 5800], ['10:02:00', 5799], ['10:03:00', 5804, 5790], ['10:04:00', 5780], ['12:00:00', 5800]),
    );
    const { path } = await found({ ...short, exits });
    // Two exits at the same moment become one marker with their quantities added, and it is a
    // close, not a partial.
    expect(path.markers.slice(1)).toEqual([{ time: at('10:01:00'), pnl: 200, kind: 'close', quantity: 2 }]);
    expect(path.after).toEqual([
      [at('10:01:00'), 200],
      [at('10:02:00'), 100],
      [at('10:03:00'), -300], // 5 points * 50 * 2 below the 200
    ]);
    // With the stop at the exit price the trade counts as stopped out, so there is nothing to
    // follow.
    expect((await found({ ...short, exits, stopPrice: 5798 })).path.after).toEqual([]);
  });

  it('keeps two points for each six-hundredth of the trade’s time', async () => {
    // Two records a second for 3650 seconds, a little longer than the trade's hour. As 7 and 13
    // share no divisor, 13 records in a row run through all the prices from 5800 to 5803.
    const records = Array.from({ length: 7300 }, (_, index) => ({
      time: at('10:00:00') + index * 500,
      price: 5800 + ((index * 7) % 13) / 4,
    }));
    writePriceFile(join(folder, 'ESZ24.scid'), records);
    const exits = [{ quantity: 2, price: 5802, time: `${DAY}11:00:00` }];
    const { path } = await found({ exits }, { until: at('11:00:00') });
    // Each 6 seconds hold 12 of the 13 prices.
    expect(path.points.length).toBeGreaterThan(1190);
    // 600 parts with a high and a low each make 1200 points; the few above that leave room for the
    // entry and the exit.
    expect(path.points.length).toBeLessThanOrEqual(1204);
    // The highest price, 5803, is worth 3 points * 50 * 2, so the peak has to survive the
    // thinning.
    expect(Math.max(...path.points.map(([, pnl]) => pnl))).toBe(300);
  });
});
