/*
 * Compares the time the program takes to measure trades against a large price file with the time
 * bare reads of the same bytes take. Price file and journal are made in a temporary folder, trades
 * are saved at even distances, and each trade's byte range follows from its entry time. Reading
 * and measuring then alternate, and their medians give the ratio. The file's writer and the ranges
 * rely on the same record size, spacing and start.
 */
import { closeSync, mkdtempSync, openSync, rmSync, writeSync } from 'node:fs';
import { open } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { excursionJob, recomputeExcursions, setExcursionNotifier } from '../main/sierra/prices/excursionJob';
import { type Journal, openDatabase } from '../main/store/database';
import { platformZone } from '../main/store/platformZone';
import { setExcursionSettings } from '../main/store/settings';
import { saveTrades } from '../main/store/trades/saveTrades';
import { localTimeInZone } from '../shared/time/zoneTime';
import { DEFAULT_EXCURSION_SETTINGS } from '../shared/trades/excursions';
import type { ImportedTrade } from '../shared/trades/trade';
import { median, type Timing } from './timing';

const HEADER_SIZE = 56;
const RECORD_SIZE = 40;
/**
 * Must stay a multiple of WRITTEN_AT_ONCE, because writePriceFile writes only full buffers. At 25
 * ms each the records cover 625,000 seconds, a little over seven days, and 25,000,000 × 40 + 56
 * makes 1,000,000,056 bytes.
 */
const RECORDS = 25_000_000;
/** Forty trades a second, as in the busy hours of a large market. */
const RECORD_MS = 25;
const START = Date.UTC(2024, 9, 1);
/** Together the trades span the whole file. */
const TRADES = 49;
const HELD_MS = 150 * 60_000;
const AFTER_MS = 60 * 60_000;
const ROUNDS = 9;

/** Measures trades against a price file of 1 GB, and plainly reads the same ranges of its bytes. */
export async function benchPrices(): Promise<Timing[]> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-prices-'));
  const path = join(folder, 'ESZ24-CME.scid');
  const journal = openDatabase(join(folder, 'journal.db'));
  try {
    writePriceFile(path);
    setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: folder });
    const ranges = saveSpreadTrades(journal).map(rangeOf);
    const plain: number[] = [];
    const measuring: number[] = [];
    // Both in turn, so that whatever else the machine does slows both.
    for (let round = 0; round < ROUNDS; round += 1) {
      plain.push(await timed(() => readPlainly(path, ranges)));
      measuring.push(await timed(() => measureAll(journal)));
    }
    const { found } = excursionJob();
    // Without this check, trades that matched no prices could pass as a very fast run.
    if (found !== TRADES) throw new Error(`Only ${found} of ${TRADES} trades were found in the price file`);
    const bytes = ranges.reduce((sum, { length }) => sum + length, 0);
    const [plainMs, ms] = [median(plain), median(measuring)];
    return [
      { name: `reading ${Math.round(bytes / 1e6)} MB plainly`, ms: plainMs },
      { name: `measuring ${TRADES} trades in them`, ms, ratio: ms / plainMs },
    ];
  } finally {
    // Closed first, since Windows can refuse to remove a folder while a database in it is open.
    journal.close();
    rmSync(folder, { recursive: true });
  }
}

async function timed(work: () => Promise<void>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

function measureAll(journal: Journal): Promise<void> {
  return new Promise((resolve) => {
    // Set before the job starts, so that its end can't be missed.
    setExcursionNotifier(({ running }) => {
      if (!running) resolve();
    });
    recomputeExcursions(journal);
  });
}

type ByteRange = { position: number; length: number };

/** The bytes from a trade's entry to the end of its time after the exit. */
function rangeOf(entry: number): ByteRange {
  // Rounded up to the first record at or after the entry. The second trade enters 12,497,959 ms
  // after the start: 499,918.36 becomes record 499,919, at byte 19,996,816.
  const first = Math.ceil((entry - START) / RECORD_MS);
  return {
    position: HEADER_SIZE + first * RECORD_SIZE,
    length: Math.floor((HELD_MS + AFTER_MS) / RECORD_MS) * RECORD_SIZE,
  };
}

const BLOCK = 1_000_000;

async function readPlainly(path: string, ranges: readonly ByteRange[]): Promise<void> {
  const block = new Uint8Array(BLOCK);
  for (const { position, length } of ranges) {
    const file = await open(path);
    // A range of 20,160,000 bytes takes 21 reads, the last of 160,000. They share one block, as
    // nothing looks at the bytes.
    for (let done = 0; done < length; done += BLOCK) {
      await file.read(block, 0, Math.min(BLOCK, length - done), position + done);
    }
    await file.close();
  }
}

function saveSpreadTrades(journal: Journal): number[] {
  const zone = platformZone(journal);
  // Leaves room for the last trade's whole range before the file ends. The step of about 12,498
  // seconds is shorter than a range of 12,600, so neighbours overlap by some 102 seconds.
  const step = (RECORDS * RECORD_MS - HELD_MS - AFTER_MS) / TRADES;
  const entries = Array.from({ length: TRADES }, (_, index) => START + Math.floor(index * step));
  saveTrades(
    journal,
    entries.map((entry) => tradeFrom(entry, zone)),
    'bench',
  );
  return entries;
}

function tradeFrom(entry: number, zone: string): ImportedTrade {
  const entryTime = localTimeInZone(entry, zone);
  const exitTime = localTimeInZone(entry + HELD_MS, zone);
  return {
    platform: 'sierra-chart',
    account: 'Bench',
    symbol: 'ES',
    contract: 'ESZ24',
    isSim: false,
    direction: 'long',
    entryTime,
    exitTime,
    quantity: 2,
    entryPrice: 5000,
    exitPrice: 5001,
    exits: [{ quantity: 2, price: 5001, time: exitTime }],
    grossPnl: 100,
    commission: 0,
    maxOpenProfit: 0,
    maxOpenLoss: 0,
    stopPrice: null,
    note: '',
  };
}

const WRITTEN_AT_ONCE = 100_000;
const EPOCH_MS = Date.UTC(1899, 11, 30);

/** Single trades of a price that wanders around 5,000 in ticks of 0.25. */
function writePriceFile(path: string): void {
  const file = openSync(path, 'w');
  const header = Buffer.alloc(HEADER_SIZE);
  header.write('SCID');
  header.writeUInt32LE(HEADER_SIZE, 4);
  header.writeUInt32LE(RECORD_SIZE, 8);
  writeSync(file, header);
  // Reused for each batch. Bytes 8 to 11 and 24 to 39 of a record are never written and keep the
  // zeros of alloc.
  const records = Buffer.alloc(WRITTEN_AT_ONCE * RECORD_SIZE);
  let seed = 1;
  let ticks = 0;
  for (let index = 0; index < RECORDS; index += 1) {
    const offset = (index % WRITTEN_AT_ONCE) * RECORD_SIZE;
    seed = (seed * 48_271) % 2_147_483_647;
    // About one record in three moves the price by a tick, held within 30 ticks of the middle:
    // 4992.50 to 5007.50.
    if (seed % 3 === 0) ticks = Math.max(-30, Math.min(30, ticks + (seed % 2 === 0 ? 1 : -1)));
    const price = 5000 + ticks / 4;
    const microseconds = (START - EPOCH_MS + index * RECORD_MS) * 1000;
    // A count of some 3.9e15 doesn't fit into 32 bits, so remainder and quotient give its low and
    // high half.
    records.writeUInt32LE(microseconds % 2 ** 32, offset);
    records.writeUInt32LE(Math.floor(microseconds / 2 ** 32), offset + 4);
    records.writeFloatLE(price + 0.25, offset + 12);
    records.writeFloatLE(price, offset + 16);
    records.writeFloatLE(price, offset + 20);
    if (offset + RECORD_SIZE === records.length) writeSync(file, records);
  }
  closeSync(file);
}
