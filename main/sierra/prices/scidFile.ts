import { type FileHandle, open } from 'node:fs/promises';
import { DAY_MS } from '../../../shared/time/days';

/** A price file of Sierra Chart, open for one reader, which closes the handle. */
export type ScidFile = {
  handle: FileHandle;
  headerSize: number;
  recordSize: number;
  /** Counted at the opening; Sierra Chart goes on appending. */
  records: number;
  timeForm: TimeForm;
  /** The times of the first and the last record; missing when there are none. */
  span?: { first: number; last: number };
  landmarks: Landmarks;
};

/** Times of some of a file's records, by their index. */
export type Landmarks = Map<number, number>;

type TimeForm = 'microseconds' | 'days';

const HEADER_BYTES = 56;
const MIN_RECORD_SIZE = 24;
const TIME_BYTES = 8;

/** Opens a price file; undefined when the file is something else. Landmarks found earlier make searching it quicker. */
export async function openScid(path: string, landmarks: Landmarks = new Map()): Promise<ScidFile | undefined> {
  const handle = await open(path, 'r');
  let file: ScidFile | undefined;
  try {
    file = await readStart(handle, landmarks);
  } finally {
    if (!file) await handle.close();
  }
  return file;
}

async function readStart(handle: FileHandle, landmarks: Landmarks): Promise<ScidFile | undefined> {
  const [header, { size }] = await Promise.all([readBytes(handle, 0, HEADER_BYTES), handle.stat()]);
  const headerSize = header.getUint32(4, true);
  const recordSize = header.getUint32(8, true);
  if (!startsWithId(header) || headerSize < HEADER_BYTES || recordSize < MIN_RECORD_SIZE) return undefined;
  const records = Math.max(0, Math.floor((size - headerSize) / recordSize));
  const file: ScidFile = { handle, headerSize, recordSize, records, timeForm: 'microseconds', landmarks };
  if (records === 0) return file;
  const lastPosition = headerSize + (records - 1) * recordSize;
  const [first, last] = await Promise.all([
    readBytes(handle, headerSize, TIME_BYTES),
    readBytes(handle, lastPosition, TIME_BYTES),
  ]);
  const timeForm = timeFormOf(first);
  const span = { first: timeAt(timeForm, first, 0), last: timeAt(timeForm, last, 0) };
  landmarks.set(0, span.first);
  return { ...file, timeForm, span };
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

/** The time of a record, read once for all trades that share the file's landmarks. */
export async function landmarkTime(file: ScidFile, index: number): Promise<number> {
  const known = file.landmarks.get(index);
  if (known !== undefined) return known;
  const { handle, headerSize, recordSize, timeForm } = file;
  const bytes = new DataView(new ArrayBuffer(TIME_BYTES));
  const { bytesRead } = await handle.read(bytes, 0, TIME_BYTES, headerSize + index * recordSize);
  // The file became shorter since it was opened.
  if (bytesRead < TIME_BYTES) return Number.POSITIVE_INFINITY;
  const time = timeAt(timeForm, bytes, 0);
  file.landmarks.set(index, time);
  return time;
}

/** Sierra Chart counts from 1899-12-30. */
const EPOCH_MS = -2_209_161_600_000;
const EPOCH_MICROSECONDS = EPOCH_MS * 1000;
const EARLIEST = Date.UTC(1990, 0, 1);
const LATEST = Date.UTC(2200, 0, 1);

/** Older files count days, whose bytes read as microseconds fall far outside any year of trading. */
function timeFormOf(firstTime: DataView): TimeForm {
  const time = Math.trunc(timeAt('microseconds', firstTime, 0));
  return time > EARLIEST && time < LATEST ? 'microseconds' : 'days';
}

/** The instant of the record whose bytes start at the offset, in ms with their fraction. */
export function timeAt(timeForm: TimeForm, bytes: DataView, offset: number): number {
  if (timeForm === 'days') return EPOCH_MS + bytes.getFloat64(offset, true) * DAY_MS;
  // Two halves are exact for every time in use, and far quicker than a BigInt.
  const count = bytes.getInt32(offset + 4, true) * 2 ** 32 + bytes.getUint32(offset, true);
  return (count + EPOCH_MICROSECONDS) / 1000;
}
