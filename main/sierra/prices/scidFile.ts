import { type FileHandle, open } from 'node:fs/promises';

/** A price file of Sierra Chart, open for one reader, which closes the handle. */
export type ScidFile = {
  handle: FileHandle;
  headerSize: number;
  recordSize: number;
  /** Counted at the opening; Sierra Chart goes on appending. */
  records: number;
  timeForm: TimeForm;
};

type TimeForm = 'microseconds' | 'days';

const HEADER_BYTES = 56;
const MIN_RECORD_SIZE = 24;
const TIME_BYTES = 8;

/** Opens a price file; undefined when the file is something else. */
export async function openScid(path: string): Promise<ScidFile | undefined> {
  const handle = await open(path, 'r');
  let file: ScidFile | undefined;
  try {
    file = await readHeader(handle);
  } finally {
    if (!file) await handle.close();
  }
  return file;
}

async function readHeader(handle: FileHandle): Promise<ScidFile | undefined> {
  const header = await readBytes(handle, 0, HEADER_BYTES);
  const headerSize = header.getUint32(4, true);
  const recordSize = header.getUint32(8, true);
  if (!startsWithId(header) || headerSize < HEADER_BYTES || recordSize < MIN_RECORD_SIZE) return undefined;
  const { size } = await handle.stat();
  const records = Math.max(0, Math.floor((size - headerSize) / recordSize));
  const timeForm = records > 0 ? timeFormOf(await readBytes(handle, headerSize, TIME_BYTES)) : 'microseconds';
  return { handle, headerSize, recordSize, records, timeForm };
}

function startsWithId(header: DataView): boolean {
  return [...'SCID'].every((letter, index) => header.getUint8(index) === letter.charCodeAt(0));
}

/** Bytes past the end of the file count as 0. */
async function readBytes(handle: FileHandle, position: number, length: number): Promise<DataView> {
  const bytes = new Uint8Array(length);
  await handle.read(bytes, 0, length, position);
  return new DataView(bytes.buffer);
}

/** Sierra Chart counts from 1899-12-30. */
const EPOCH_MS = -2_209_161_600_000;
const EPOCH_MICROSECONDS = EPOCH_MS * 1000;
const DAY_MS = 86_400_000;
const EARLIEST = Date.UTC(1990, 0, 1);
const LATEST = Date.UTC(2200, 0, 1);

/** Older files count days, whose bytes read as microseconds fall far outside any year of trading. */
function timeFormOf(firstTime: DataView): TimeForm {
  const time = Math.trunc(microsecondTime(firstTime, 0));
  return time > EARLIEST && time < LATEST ? 'microseconds' : 'days';
}

function microsecondTime(bytes: DataView, offset: number): number {
  // Two halves are exact for every time in use, and a BigInt for each of many million records would take 25 times as long.
  const count = bytes.getInt32(offset + 4, true) * 2 ** 32 + bytes.getUint32(offset, true);
  return (count + EPOCH_MICROSECONDS) / 1000;
}

/** The instant of the record whose bytes start at the offset, in ms with their fraction. */
export function timeAt({ timeForm }: Pick<ScidFile, 'timeForm'>, bytes: DataView, offset: number): number {
  return timeForm === 'microseconds'
    ? microsecondTime(bytes, offset)
    : EPOCH_MS + bytes.getFloat64(offset, true) * DAY_MS;
}

export async function recordTime(file: ScidFile, index: number): Promise<number> {
  return timeAt(file, await readBytes(file.handle, file.headerSize + index * file.recordSize, TIME_BYTES), 0);
}

/** The times of the first and the last record; undefined for a file without records. */
export async function scidSpan(file: ScidFile): Promise<{ first: number; last: number } | undefined> {
  if (file.records === 0) return undefined;
  return { first: await recordTime(file, 0), last: await recordTime(file, file.records - 1) };
}
