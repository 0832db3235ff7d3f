/*
 * Checks the search for recorded market depth on real files in a temporary folder, from the bytes
 * of a depth file to the sentence the trader reads. Each test writes files with `depthFile` and
 * asks `check` about a time. Files written earlier in a test still count, so the order of its
 * steps matters.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { bestDepth, depthMessage, depthSpans, depthSymbols } from './marketDepth';

let data: string;
beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-'));
  mkdirSync(join(data, 'MarketDepthData'));
});
afterEach(() => rmSync(data, { recursive: true }));

const HEADER = 64;
const RECORD = 24;

/** A depth file with a record at each of the times. */
function depthFile(name: string, ...times: string[]): void {
  const bytes = Buffer.alloc(HEADER + times.length * RECORD);
  bytes.write('SCDD');
  bytes.writeUInt32LE(HEADER, 4);
  bytes.writeUInt32LE(RECORD, 8);
  times.forEach((time, index) => {
    // Microseconds since 1899-12-30, which is 25,569 days before 1970.
    const microseconds = BigInt(Date.parse(time) + 25_569 * 86_400_000) * 1000n;
    bytes.writeBigInt64LE(microseconds, HEADER + index * RECORD);
  });
  writeFileSync(join(data, 'MarketDepthData', name), bytes);
}

/** What the trader is told about depth for ESZ5 on 4 March at the time, or "covered". */
async function check(time: string): Promise<string> {
  const moment = Date.parse(`2025-03-04T${time}:00Z`);
  // Only the parent of the study folder is used, so `Kestrune` needn't exist in it.
  const result = bestDepth(await depthSpans(join(data, 'Kestrune'), 'ESZ5.CME', moment), moment);
  if (result.ok) return 'covered';
  const message = depthMessage(result, result.symbol ?? 'ESZ5.CME', `2025-03-04T${time}`, 'UTC');
  const start = `Insufficient market depth data for ESZ5.CME at ${time} on 2025-03-04. `;
  expect(message.startsWith(start)).toBe(true);
  return message.slice(start.length);
}

it('tells when depth was recorded that day', async () => {
  depthFile('ESZ5.CME.2025-03-04.depth', '2025-03-04T08:00:12Z', '2025-03-04T09:00:00Z', '2025-03-04T10:00:30Z');
  expect(await check('09:30')).toBe('covered');
  // The first record is at 08:00:12, so 08:00 would be refused again: the answer is rounded up to
  // 08:01.
  expect(await check('07:00')).toBe(
    'Sierra Chart only started recording market depth at 08:01. Pick that time or later.',
  );
  expect(await check('08:01')).toBe('covered');
  // The end is cut to the minute instead: 10:00 lies before the last record at 10:00:30.
  expect(await check('10:30')).toBe('Sierra Chart stopped recording market depth at 10:00. Pick that time or earlier.');

  depthFile('ESZ5.CME.2025-03-05.depth', '2025-03-05T08:00:00Z', '2025-03-05T10:00:00Z');
  expect(await check('10:30')).toBe(
    'Sierra Chart recorded no market depth from 10:00 to 08:00 on 2025-03-05. Pick a time outside that, e.g. 08:00 on 2025-03-05.',
  );
});

it('takes the depth of a neighbouring contract month', async () => {
  depthFile('ESH6.CME.2025-03-04.depth', '2025-03-04T08:00:00Z', '2025-03-04T10:00:00Z');
  expect(await check('09:30')).toBe('covered');
  // Exchanges are compared without regard to case, but a symbol comes back as spelled, since it
  // names the file.
  expect(depthSymbols('ESZ5.CME', ['ESH6.cme', 'ESU5.CME', 'NQZ5.CME', 'ESM6.CBOT', 'ESZ25.CME', 'notes'])).toEqual([
    'ESZ5.CME',
    'ESU5.CME',
    'ESH6.cme',
  ]);
});

it('has nothing to offer without a file, or with one that is damaged or holds no record', async () => {
  const nothing =
    'Sierra Chart has no recorded market depth for that day. Turn on recording of market depth data in Sierra Chart, or pick a time it recorded.';
  expect(await check('09:30')).toBe(nothing);
  // A header alone makes (64 - 64) / 24 = 0 records.
  depthFile('ESZ5.CME.2025-03-04.depth');
  expect(await check('09:30')).toBe(nothing);
  // The year 250000 still fits the signed 64-bit count of microseconds but lies past the reader's
  // limit of 2100, which discards the good first record too.
  depthFile('ESZ5.CME.2025-03-04.depth', '2025-03-04T08:00:00Z', '+250000-01-01T00:00:00Z');
  expect(await check('09:30')).toBe(nothing);
});
