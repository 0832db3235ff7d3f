import { writeFileSync } from 'node:fs';

/** A record of a price file: a bar with its high and low, or a single trade with its price alone. */
export type TestRecord = { time: number; high: number; low: number } | { time: number; price: number };

type Options = { timeForm?: 'microseconds' | 'days'; headerSize?: number; recordSize?: number };

const EPOCH_MS = Date.UTC(1899, 11, 30);

/** Writes a price file as Sierra Chart lays it out. */
export function writePriceFile(path: string, records: readonly TestRecord[], options: Options = {}): void {
  const { timeForm = 'microseconds', headerSize = 56, recordSize = 40 } = options;
  const bytes = Buffer.alloc(headerSize + records.length * recordSize);
  bytes.write('SCID');
  bytes.writeUInt32LE(headerSize, 4);
  bytes.writeUInt32LE(recordSize, 8);
  for (const [index, record] of records.entries()) {
    const offset = headerSize + index * recordSize;
    const since = record.time - EPOCH_MS;
    if (timeForm === 'days') bytes.writeDoubleLE(since / 86_400_000, offset);
    else bytes.writeBigInt64LE(BigInt(Math.round(since * 1000)), offset);
    // A single trade has no opening price; its high and low hold something else.
    const [open, high, low, close] =
      'price' in record ? [0, 1e9, 1, record.price] : [record.low, record.high, record.low, record.high];
    bytes.writeFloatLE(open, offset + 8);
    bytes.writeFloatLE(high, offset + 12);
    bytes.writeFloatLE(low, offset + 16);
    bytes.writeFloatLE(close, offset + 20);
  }
  writeFileSync(path, bytes);
}
