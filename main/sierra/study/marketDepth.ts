import { type FileHandle, open } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { DAY_MS } from '../../../shared/time/days';
import { localTimeInZone } from '../../../shared/time/zoneTime';
import { namesIn } from '../files/namesIn';
import { isNotFound } from '../files/readTextFile';
import { contractKey, otherMonths } from '../prices/contractKey';

const MINUTE_MS = 60_000;

type Span = { from: number; to: number };
/** What a day's file says about when market depth was recorded. */
type DepthSpan = Span | 'noFile' | 'empty';
type SymbolDepth = { symbol: string; spans: DepthSpan[] };

/** `before` and `after` are the nearest recorded moments on either side. */
type DepthResult =
  | ({ ok: true; symbol: string } & Span)
  | { ok: false; reason: 'notCovered'; symbol: string; before?: number; after?: number }
  | { ok: false; reason: 'empty' | 'noFile'; symbol?: string };

/** When Sierra Chart recorded depth around the moment, for the chart's contract and then for its other months. */
export async function depthSpans(studyFolder: string, chartSymbol: string, moment: number): Promise<SymbolDepth[]> {
  const folder = join(dirname(studyFolder), 'MarketDepthData');
  const days = [moment - DAY_MS, moment, moment + DAY_MS].map((day) => new Date(day).toISOString().slice(0, 10));
  const endings = days.map((day) => `.${day}.depth`);
  const recorded = (await namesIn(folder))
    .filter((name) => endings.some((ending) => name.toLowerCase().endsWith(ending)))
    .map((name) => name.slice(0, -(endings[0] ?? '').length));
  const symbols: SymbolDepth[] = [];
  for (const symbol of depthSymbols(chartSymbol, recorded)) {
    const spans: DepthSpan[] = [];
    for (const ending of endings) spans.push(await depthSpan(join(folder, `${symbol}${ending}`)));
    symbols.push({ symbol, spans });
  }
  return symbols;
}

/** The symbols to check, the chart's own first. Traders roll late: a neighbouring month's depth serves as well. */
export function depthSymbols(chartSymbol: string, recorded: readonly string[]): string[] {
  const own = contractOf(chartSymbol);
  if (!own) return [chartSymbol];
  const byKey = new Map<string, string>();
  for (const symbol of recorded) {
    const other = contractOf(symbol);
    if (other?.exchange === own.exchange) byKey.set(other.key, symbol);
  }
  const root = own.key.split(' ')[0] ?? '';
  const others = otherMonths(own.key, [root], byKey.keys()).map((key) => byKey.get(key));
  return [chartSymbol, ...others.filter((symbol) => symbol !== undefined)];
}

function contractOf(symbol: string): { key: string; exchange: string } | undefined {
  const [contract = '', exchange] = symbol.split('.');
  const key = contractKey(contract);
  return key && exchange ? { key, exchange: exchange.toLowerCase() } : undefined;
}

const DEPTH_ID = 'SCDD';
const HEADER_BYTES = 64;
const TIME_BYTES = 8;

/** The moments of a depth file's first and last records. */
async function depthSpan(path: string): Promise<DepthSpan> {
  let file: FileHandle;
  try {
    file = await open(path, 'r');
  } catch (error) {
    if (isNotFound(error)) return 'noFile';
    throw error;
  }
  try {
    const header = await readAt(file, 0, HEADER_BYTES);
    const headerSize = header.readUInt32LE(4);
    const recordSize = header.readUInt32LE(8);
    if (header.toString('latin1', 0, 4) !== DEPTH_ID || headerSize < 16 || recordSize < TIME_BYTES) return 'empty';
    const records = Math.floor(((await file.stat()).size - headerSize) / recordSize);
    if (records < 1) return 'empty';
    const from = depthRecordTime(await readAt(file, headerSize, TIME_BYTES));
    const to = depthRecordTime(await readAt(file, headerSize + (records - 1) * recordSize, TIME_BYTES));
    // A damaged file names moments that no clock can show.
    return from > EARLIEST && from <= to && to < LATEST ? { from, to } : 'empty';
  } finally {
    await file.close();
  }
}

/** Bytes past the end of the file count as 0. */
async function readAt(file: FileHandle, position: number, length: number): Promise<Buffer> {
  const bytes = Buffer.alloc(length);
  await file.read(bytes, 0, length, position);
  return bytes;
}

/** Sierra Chart counts microseconds from 1899-12-30. */
const EPOCH_MS = -2_209_161_600_000;
const EARLIEST = Date.UTC(1990, 0);
const LATEST = Date.UTC(2100, 0);

function depthRecordTime(bytes: Buffer): number {
  return EPOCH_MS + Number(bytes.readBigInt64LE() / 1000n);
}

/** The first symbol whose depth covers the moment, or else the answer that tells the trader most. */
export function bestDepth(symbols: readonly SymbolDepth[], moment: number): DepthResult {
  const results = symbols.map(({ symbol, spans }) => depthCovers(symbol, spans, moment));
  return (
    results.find((result) => result.ok) ??
    results.find((result) => !result.ok && result.reason === 'notCovered') ??
    results.find((result) => !result.ok && result.reason === 'empty') ?? { ok: false, reason: 'noFile' }
  );
}

function depthCovers(symbol: string, days: readonly DepthSpan[], moment: number): DepthResult {
  const spans = days.filter((day) => typeof day !== 'string');
  if (spans.length === 0) return { ok: false, reason: days.includes('empty') ? 'empty' : 'noFile', symbol };
  const covering = spans.find(({ from, to }) => from <= moment && moment <= to);
  if (covering) return { ok: true, symbol, ...covering };
  const ends = spans.map(({ to }) => to).filter((to) => to < moment);
  const starts = spans.map(({ from }) => from).filter((from) => from > moment);
  return {
    ok: false,
    reason: 'notCovered',
    symbol,
    ...(ends.length > 0 ? { before: Math.max(...ends) } : {}),
    ...(starts.length > 0 ? { after: Math.min(...starts) } : {}),
  };
}

/** Tells the trader when depth was recorded; `at` is the time that was asked for, on the zone's clock. */
export function depthMessage(
  result: Extract<DepthResult, { ok: false }>,
  symbol: string,
  at: string,
  zone: string,
): string {
  const day = at.slice(0, 10);
  const clock = (moment: number) => {
    const local = localTimeInZone(moment, zone);
    return local.startsWith(day) ? local.slice(11, 16) : `${local.slice(11, 16)} on ${local.slice(0, 10)}`;
  };
  const start = `Insufficient market depth data for ${symbol} at ${at.slice(11, 16)} on ${day}.`;
  if (result.reason !== 'notCovered') {
    return `${start} Sierra Chart has no recorded market depth for that day. Turn on recording of market depth data in Sierra Chart, or pick a time it recorded.`;
  }
  const before = result.before === undefined ? undefined : clock(result.before);
  // The full minute before the first record would be refused again.
  const after = result.after === undefined ? undefined : clock(Math.ceil(result.after / MINUTE_MS) * MINUTE_MS);
  if (after === undefined) {
    return `${start} Sierra Chart stopped recording market depth at ${before}. Pick that time or earlier.`;
  }
  if (before === undefined) {
    return `${start} Sierra Chart only started recording market depth at ${after}. Pick that time or later.`;
  }
  return `${start} Sierra Chart recorded no market depth from ${before} to ${after}. Pick a time outside that, e.g. ${after}.`;
}
