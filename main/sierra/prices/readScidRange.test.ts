/*
 * Writes real price files into a temporary folder that is made anew for each test, and reads them
 * back through openScid and readScidRange. The tests compare the times or the number of records
 * that come out with what was written. The last ones expect openScid to refuse the file.
 */
import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { readScidRange, timeOf } from './readScidRange';
import { type Landmarks, openScid } from './scidFile';
import { writePriceFile } from './testPriceFile';

const START = Date.UTC(2024, 9, 1, 13, 30);

let folder: string;
let path: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  path = join(folder, 'ESZ24.scid');
});
afterEach(() => rmSync(folder, { recursive: true }));

async function timesRead(from: number, to: number, landmarks?: Landmarks): Promise<number[]> {
  const file = await openScid(path, landmarks);
  if (!file) throw new Error('No price file');
  const times: number[] = [];
  for await (const block of readScidRange(file, from, to)) {
    // Copied out at once, since a later read fills the same buffer again.
    for (let index = block.start; index < block.end; index += 1) times.push(timeOf(block, index));
  }
  await file.handle.close();
  return times;
}

it.each([{ timeForm: 'microseconds' }, { timeForm: 'days', headerSize: 64, recordSize: 24 }] as const)(
  'reads the records from the start up to the end, with times in $timeForm',
  async (options) => {
    const hour = 3_600_000;
    writePriceFile(
      path,
      [-1, 0, hour, 2 * hour - 1, 2 * hour].map((time) => ({ time: START + time, price: 5000 })),
      options,
    );
    // Both bounds lie half a millisecond before a record, so the rounding of a day count can't
    // carry one across.
    const times = await timesRead(START - 0.5, START + 2 * hour - 0.5);
    // A day count is exact to a fraction of a microsecond.
    expect(times.map((time) => Math.round(time) - START)).toEqual([0, hour, 2 * hour - 1]);
  },
);

it('finds every record of a long file, once and in order', async () => {
  const records = Array.from({ length: 90_000 }, (_, index) => ({ time: START + index * 100, price: 5000 }));
  writePriceFile(path, records);
  // Records lie 100 ms apart: 2,000,050 falls just before record 20,001, and 8,500,300 is record
  // 85,003 itself, which is left out.
  const wanted = records.slice(20_001, 85_003).map(({ time }) => time);
  const landmarks: Landmarks = new Map();
  // The search starts the reading at record 16,384, so the span takes three blocks and the first
  // buffer is used twice.
  expect(await timesRead(START + 2_000_050, START + 8_500_300, landmarks)).toEqual(wanted);
  expect(landmarks.size).toBeGreaterThan(1);

  // Sierra Chart downloads the prices anew, and the older half is gone.
  writePriceFile(path, records.slice(18_000));
  // The old landmark of record 16,384 still says 1,638,400, but that record is now at 3,438,400,
  // past the start. The reader must notice, clear the landmarks and search again.
  expect(await timesRead(START + 2_000_050, START + 8_500_300, landmarks)).toEqual(wanted);
});

it('stops where a file ends that became shorter while it was read', async () => {
  writePriceFile(
    path,
    Array.from({ length: 60_000 }, (_, index) => ({ time: START + index, price: 5000 })),
  );
  const file = await openScid(path);
  if (!file) throw new Error('No price file');
  // Cut after the opening, so the file still counts 60,000 records. The blocks hold 25,000, 5,000
  // and 0 records; the 7 odd bytes make no record.
  truncateSync(path, 56 + 30_000 * 40 + 7);
  let records = 0;
  for await (const { start, end } of readScidRange(file, START, START + 60_000)) records += end - start;
  await file.handle.close();
  expect(records).toBe(30_000);
});

// The first lacks the SCID letters, the second has them but its missing header size counts as 0,
// and the third gives 20 bytes a record where 24 are the least.
it.each([
  { name: 'a text', bytes: 'no prices here, but a text that is longer than the header of a price file' },
  { name: 'too short', bytes: 'SCID' },
  { name: 'of too small records', bytes: Buffer.concat([Buffer.from('SCID8\0\0\0\x14\0\0\0'), Buffer.alloc(200)]) },
])('passes over a file that is $name', async ({ bytes }) => {
  writeFileSync(path, bytes);
  expect(await openScid(path)).toBeUndefined();
});
