import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import type { Screenshot } from '../../../shared/trades/screenshots';
import { registerScreenshotHandlers } from '../../host/handlers/screenshots';
import { registerStudyHandlers } from '../../host/handlers/study';
import { answeringHost, type Call, collectHandlers } from '../../host/handlers/testServices';
import { loadMediaFolder, screenshotsFolder } from '../../screenshots/mediaFolder';
import { type Journal, openDatabase } from '../../store/database';
import { setExcursionSettings, setTradingDay } from '../../store/settings';
import { listTrades } from '../../store/trades/trades';
import { excursionJob, recomputeExcursions, stopExcursionJob } from '../prices/excursionJob';
import { startStudySync } from '../study/studySync';

vi.mock('node:fs/promises', async (importOriginal) => {
  // The price files are really read.
  const { open } = await importOriginal<typeof import('node:fs/promises')>();
  return { ...(await import('../files/promptFiles')).promptFiles, open };
});

const SYMBOL = 'ESH25.CME';
const CHART = { symbol: SYMBOL, account: 'Sim1' };

let root: string;
let data: string;
let study: string;
let journal: Journal;
let call: Call;
let stop: () => void;
const pushed: unknown[] = [];

beforeEach(() => {
  // The price files are really read, so the event loop itself keeps running.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval', 'setTimeout', 'clearTimeout'] });
  pushed.length = 0;
  root = mkdtempSync(join(tmpdir(), 'kestrune-'));
  data = join(root, 'SierraChart', 'Data');
  study = join(data, 'Kestrune');
  mkdirSync(join(study, 'shots'), { recursive: true });
  mkdirSync(join(data, 'MarketDepthData'));
  loadMediaFolder(root);

  journal = openDatabase(join(root, 'kestrune.db'));
  setExcursionSettings(journal, { source: 'price', dataFolder: data, extraDataFolders: [] });
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/Chicago' });
  const measureTrades = (ids: number[]) => void recomputeExcursions(journal, ids);
  const deleteScreenshotFiles = async () => {};
  call = collectHandlers((handle) => {
    const services = { journal, handle, host: answeringHost().host, send: () => {} };
    registerStudyHandlers({ ...services, measureTrades });
    registerScreenshotHandlers({ ...services, deleteScreenshotFiles });
  });
  stop = startStudySync(journal, {
    pushResult: (result) => pushed.push(result),
    pushShots: (count) => pushed.push(count),
    afterImport: { onAdded: measureTrades, onChanged() {}, freeFiles() {} },
    listDisplays: async () => [],
  });
});
afterEach(() => {
  stop();
  stopExcursionJob();
  journal.close();
  rmSync(root, { recursive: true });
  vi.useRealTimers();
});

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const at = (clock: string) => `2025-03-04T${clock}Z`;
const writeJson = (name: string, ...lines: object[]) =>
  writeFileSync(join(study, name), lines.map((line) => `${JSON.stringify(line)}\r\n`).join(''));

function fill(order: number, clock: string, side: 'buy' | 'sell', qty: number, price: number, position: number) {
  return { v: 1, kind: 'fill', ...CHART, order, time: at(clock), side, qty, price, position, exec: `x${order}` };
}

function writeStatus(more = {}): void {
  writeJson('status__ES.json', { time: new Date().toISOString(), ...CHART, study: '1.4.1', resent: '', ...more });
}

/** Sierra Chart's files hold microseconds since 1899-12-30 at the start of each record. */
function records(size: number, clocks: readonly string[], fillIn = (_record: Buffer, _index: number) => {}): Buffer[] {
  return clocks.map((clock, index) => {
    const record = Buffer.alloc(size);
    record.writeBigInt64LE(BigInt(Date.parse(at(clock)) - Date.UTC(1899, 11, 30)) * 1000n);
    fillIn(record, index);
    return record;
  });
}

function header(id: string, size: number, recordSize: number): Buffer {
  const bytes = Buffer.alloc(size);
  bytes.write(id);
  bytes.writeUInt32LE(size, 4);
  bytes.writeUInt32LE(recordSize, 8);
  return bytes;
}

function writePrices(bars: readonly [clock: string, high: number, low: number][]): void {
  const clocks = bars.map(([clock]) => clock);
  const rows = records(40, clocks, (record, index) => {
    const [, high = 0, low = 0] = bars[index] ?? [];
    for (const [offset, price] of [low, high, low, high].entries()) record.writeFloatLE(price, 8 + offset * 4);
  });
  writeFileSync(join(data, 'ESH25-CME.scid'), Buffer.concat([header('SCID', 56, 40), ...rows]));
}

it('works through what a trading day leaves in the Data folder', async () => {
  writePrices([
    ['15:30:00', 5000.25, 5000],
    ['15:31:00', 5003, 4999],
    ['15:33:00', 5004, 5001],
    ['15:40:00', 5006, 5002],
    ['17:00:00', 5010, 5009],
  ]);
  const depth = [header('SCDD', 64, 24), ...records(24, ['15:00:00', '17:00:00'])];
  writeFileSync(join(data, 'MarketDepthData', `${SYMBOL}.2025-03-04.depth`), Buffer.concat(depth));
  writeStatus();
  const firstTrade = [
    { v: 1, kind: 'bracket', ...CHART, order: 1, stop: 4998, target: 5004 },
    fill(1, '15:30:00.250', 'buy', 2, 5000, 2),
    fill(2, '15:32:00', 'sell', 1, 5002, 1),
    fill(3, '15:34:00', 'sell', 1, 5001, 0),
  ];
  writeJson('fills__ES.jsonl', ...firstTrade);
  writeJson('shots/entry.json', {
    v: 1,
    kind: 'shot',
    event: 'entry',
    ...CHART,
    fillTime: at('15:30:00.250'),
    mode: 'chart',
    image: 'entry.png',
  });
  writeFileSync(join(study, 'shots', 'entry.png'), 'the picture');

  await pass(3);
  await expect.poll(excursionJob).toMatchObject({ running: false, found: 1 });
  const [trade] = listTrades(journal);
  expect(trade).toMatchObject({
    entryTime: '2025-03-04T09:30:00.250',
    exitTime: '2025-03-04T09:34:00.000',
    quantity: 2,
    exitPrice: 5001.5,
    grossPnl: 150, // (2 + 1) points * 50
    stopPrice: 4998,
    targetPrice: 5004,
    maxOpenProfit: 300, // 3 points * 50 * 2 contracts; the 4 points later were one contract's
    maxOpenLoss: -100, // 1 point * 50 * 2 contracts
    postExit: { bestPrice: 5006, ticks: 18, dollars: 450, secondsToBest: 360, end: 'cap' }, // 4.5 points * 50 * 2
  });
  await expect
    .poll(() => pushed)
    .toEqual([expect.objectContaining({ ok: true, fileName: 'Sierra Chart', added: 1 }), 1]);
  const [shot, ...others] = (await call(IPC_CHANNELS.listScreenshots, { tradeId: trade?.id })) as Screenshot[];
  expect(others).toEqual([]);
  expect(shot).toMatchObject({ caption: 'Entry · Chart', capturedAt: at('15:30:00.250') });
  expect(readFileSync(join(screenshotsFolder(), shot?.fileName ?? ''), 'utf8')).toBe('the picture');
  expect(readdirSync(join(study, 'shots'))).toEqual([]);

  // The chart writes all its fills again, with a trade that was missing.
  writeStatus();
  const { resend } = (await call(IPC_CHANNELS.resendStudyTrades)) as { resend: { id: string } };
  writeJson(
    'fills__ES.jsonl',
    ...firstTrade,
    fill(4, '16:00:00', 'sell', 1, 5010, -1),
    fill(5, '16:05:00', 'buy', 1, 5012, 0),
  );
  writeStatus({ resent: resend.id });
  await pass(2);
  expect(await call(IPC_CHANNELS.getStudyState)).toMatchObject({
    found: true,
    problem: null,
    charts: [{ ...CHART, connected: true, version: '1.4.1' }],
    resend: { asked: 1, answered: 1, added: 1, done: true },
  });
  expect(listTrades(journal).map(({ direction, grossPnl }) => [direction, grossPnl])).toEqual([
    ['short', -100], // -2 points * 50
    ['long', 150],
  ]);

  const chart = { ...CHART, folder: study };
  const replay = call(IPC_CHANNELS.startScReplay, { chart, at: trade?.entryTime, checkDepth: true });
  const readCommands = () => readFileSync(join(study, 'kestrune-commands.txt'), 'utf8').split('\r\n');
  await expect.poll(readCommands).toContain('replayAction=start');
  const commands = readCommands();
  expect(commands).toContain(`resend=${resend.id}`);
  expect(commands).toContain(`replayAt=${at('15:30:00.250')}`);
  const id = commands.find((line) => line.startsWith('replay='))?.slice('replay='.length);
  writeJson('replay__ESH25.CME__Sim1.json', { kind: 'replay', id, ok: true });
  await pass(1);
  expect(await replay).toEqual({ ok: true });
});
