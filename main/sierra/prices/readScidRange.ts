import { landmarkTime, type ScidFile, timeAt } from './scidFile';

/** Records of a price file in memory: those from `start` up to `end`, which is left out. */
export type PriceBlock = { file: ScidFile; bytes: DataView<ArrayBuffer>; start: number; end: number };

const READ_RECORDS = 25_000;

/**
 * Reads the records of a time span, its end left out. Other work gets its turn between two blocks; a block is good
 * until the next one is asked for.
 */
export async function* readScidRange(file: ScidFile, from: number, to: number): AsyncGenerator<PriceBlock> {
  const buffers = takeBuffers(file);
  const first = await indexBefore(file, from);
  let next = first;
  let reading = readBlock(file, next, buffers[0]);
  try {
    for (let turn = 1; ; turn += 1) {
      const block = await reading;
      if (first > 0 && next === first && (block.end === 0 || timeOf(block, 0) >= from)) {
        // The file was written anew since its landmarks were noted.
        file.landmarks.clear();
        yield* readScidRange(file, from, to);
        return;
      }
      next += block.end;
      const start = firstAt(block, from);
      const end = firstAt(block, to);
      // Nothing comes after the last record, nor from a file that became shorter meanwhile.
      const isLast = end < block.end || block.end === 0 || next >= file.records;
      // The next block is fetched while this one is worked on.
      if (!isLast) reading = readBlock(file, next, buffers[turn % 2 === 0 ? 0 : 1]);
      if (start < end) yield { ...block, start, end };
      if (isLast) return;
    }
  } finally {
    await reading.catch(() => {});
    spareBuffers.push(buffers);
  }
}

type Buffers = readonly [DataView<ArrayBuffer>, DataView<ArrayBuffer>];

/** Kept between trades: making new ones takes longer than reading a short trade. */
const spareBuffers: Buffers[] = [];

function takeBuffers({ records, recordSize }: ScidFile): Buffers {
  const size = Math.min(READ_RECORDS, records) * recordSize;
  const spare = spareBuffers.pop();
  if (spare && spare[0].byteLength >= size) return spare;
  return [new DataView(new ArrayBuffer(size)), new DataView(new ArrayBuffer(size))];
}

function readBlock(file: ScidFile, index: number, bytes: DataView<ArrayBuffer>): Promise<PriceBlock> {
  const { handle, headerSize, recordSize, records } = file;
  const length = Math.min(READ_RECORDS, records - index) * recordSize;
  const reading = handle
    .read(bytes, 0, length, headerSize + index * recordSize)
    .then(({ bytesRead }) => ({ file, bytes, start: 0, end: Math.floor(bytesRead / recordSize) }));
  // A failure is raised when the block is asked for.
  reading.catch(() => {});
  return reading;
}

const SMALLEST_STEP = 2 ** 14;

/**
 * The index of a record before the time, or 0: the last few thousand are quicker read than searched. Halving steps from
 * the start meet the same records for every trade, also in a file that grows, so that their times serve again.
 */
async function indexBefore(file: ScidFile, time: number): Promise<number> {
  let index = 0;
  for (let step = 2 ** 40; step >= SMALLEST_STEP; step /= 2) {
    if (index + step < file.records && (await landmarkTime(file, index + step)) < time) index += step;
  }
  return index;
}

export function timeOf({ file, bytes }: PriceBlock, index: number): number {
  return timeAt(file.timeForm, bytes, index * file.recordSize);
}

/** The index of the block's first record at or after the time, or the block's end. */
export function firstAt(block: PriceBlock, time: number): number {
  let low = block.start;
  let high = block.end;
  // Growing steps from the start find the region first: records further on are slow to fetch and mostly not needed.
  for (let step = 32; low + step < high; step *= 2) {
    if (timeOf(block, low + step) < time) low += step;
    else high = low + step;
  }
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (timeOf(block, middle) < time) low = middle + 1;
    else high = middle;
  }
  return low;
}
