import { recordTime, type ScidFile, timeAt } from './scidFile';

/** Takes one record after the other; false ends the reading. */
export type PriceReader = (time: number, high: number, low: number) => boolean;

const READ_RECORDS = 25_000;

/** Hands the reader every record of the time span, the end left out. Other work gets its turn between two blocks. */
export async function readScidRange(file: ScidFile, from: number, to: number, reader: PriceReader): Promise<void> {
  const { handle, headerSize, recordSize, records } = file;
  let next = await firstAtOrAfter(file, from);
  const bytes = new Uint8Array(Math.min(READ_RECORDS, records - next) * recordSize);
  const view = new DataView(bytes.buffer);
  while (next < records) {
    const length = Math.min(bytes.length, (records - next) * recordSize);
    const { bytesRead } = await handle.read(bytes, 0, length, headerSize + next * recordSize);
    const count = Math.floor(bytesRead / recordSize);
    // The file became shorter while it was read.
    if (count === 0) return;
    if (!readBlock(file, view, count, to, reader)) return;
    next += count;
  }
}

/** The index of the first record at or after the time, or the number of records when all are earlier. */
export async function firstAtOrAfter(file: ScidFile, time: number): Promise<number> {
  let low = 0;
  let high = file.records;
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if ((await recordTime(file, middle)) < time) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** Answers whether the reading goes on after this block. */
function readBlock(file: ScidFile, view: DataView, count: number, to: number, reader: PriceReader): boolean {
  const { recordSize } = file;
  const end = count * recordSize;
  for (let offset = 0; offset < end; offset += recordSize) {
    const time = timeAt(file, view, offset);
    if (time >= to) return false;
    const open = view.getFloat32(offset + 8, true);
    // A record without an opening price is a single trade, made at its closing price.
    const isTrade = open === 0 || open < -1e30;
    const high = view.getFloat32(offset + (isTrade ? 20 : 12), true);
    const low = isTrade ? high : view.getFloat32(offset + 16, true);
    if (high > 0 && low > 0 && !reader(time, high, low)) return false;
  }
  return true;
}
