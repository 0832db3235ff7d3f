import {
  appendFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { DisplayInfo } from '../../../shared/settings/study';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { DEFAULT_EXCURSION_SETTINGS } from '../../../shared/trades/excursions';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import { deleteAccount } from '../../store/accounts/accounts';
import { type Journal, openDatabase } from '../../store/database';
import { setFullDriveNotifier } from '../../store/fullDrive';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { listScreenshots } from '../../store/screenshots';
import { setAllowReimport, setExcursionSettings, setStudySync, setTradingDay } from '../../store/settings';
import { fillJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { listTrades } from '../../store/trades/trades';
import { foldersFound } from '../dataFolders';
import { promptFiles } from '../files/promptFiles';
import { requestResend, resetStudySync, startStudySync, studyState } from './studySync';

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  // Other programs write and delete on the same drive.
  const statfsSync = () => ({ bavail: 0, bsize: 1 });
  return { ...fs, rmSync: vi.fn(fs.rmSync), readFileSync: vi.fn(fs.readFileSync), statfsSync };
});

vi.mock('node:fs/promises', async () => (await import('../files/promptFiles')).promptFiles);

let data: string;
let study: string;
let shots: string;
let journal: Journal;
let stop: () => void;
const services = {
  pushResult: vi.fn(),
  pushShots: vi.fn(),
  afterImport: { freeFiles: vi.fn(), onAdded: vi.fn(), onChanged: vi.fn() },
  listDisplays: vi.fn<() => Promise<DisplayInfo[]>>(),
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  services.listDisplays.mockResolvedValue([
    { number: 1, label: 'Left', primary: true, rect: { x: 0, y: 0, width: 1920, height: 1080 } },
    { number: 2, label: 'Right', primary: false, rect: { x: 1920, y: 0, width: 2560, height: 1440 } },
  ]);
  data = mkdtempSync(join(tmpdir(), 'kestrune-'));
  study = join(data, 'Kestrune');
  shots = join(data, 'screenshots');
  loadMediaFolder(data);
  journal = openDatabase(':memory:');
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: data });
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/Chicago' });
  stop = startStudySync(journal, services);
});
afterEach(() => {
  stop();
  journal.close();
  rmSync(data, { recursive: true });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

function write(name: string, ...lines: object[]): void {
  const path = join(study, name);
  mkdirSync(join(path, '..'), { recursive: true });
  writeFileSync(path, lines.map((line) => JSON.stringify(line)).join('\n'));
}

/** A long of one contract from 09:30 to 09:35 on the platform's clock. */
function trade(symbol = 'ESH25.CME') {
  const order = { v: 1, kind: 'fill', symbol, account: 'Sim1', qty: 1 };
  return [
    { ...order, order: 1, time: '2025-03-04T15:30:00.250Z', side: 'buy', price: 5000, position: 1 },
    { ...order, order: 2, time: '2025-03-04T15:35:00Z', side: 'sell', price: 5001, position: 0 },
  ];
}

describe('fills', () => {
  it('saves new trades once and tells the page', async () => {
    write('fills__ES.jsonl', ...trade());
    await pass(3);
    const [saved] = listTrades(journal);
    expect(saved).toMatchObject({ entryTime: '2025-03-04T09:30:00.250', grossPnl: 50 });
    expect(services.afterImport.onAdded).toHaveBeenCalledExactlyOnceWith([saved?.id]);
    expect(services.pushResult).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ ok: true, fileName: 'Sierra Chart', added: 1 }),
    );
  });

  it('tells of a trade that joined its deleted account in the bin', async () => {
    write('fills__ES.jsonl', ...trade());
    await pass(1);
    deleteAccount(journal, 'Sim1');
    write('fills__NQ.jsonl', ...trade('NQH25.CME'));
    await pass(1);
    expect(listTrades(journal)).toEqual([]);
    expect(services.pushResult).toHaveBeenLastCalledWith(expect.objectContaining({ added: 1, inBin: 1 }));
  });

  it('knows the trades again after the platform zone was corrected', async () => {
    write('fills__ES.jsonl', ...trade());
    await pass(1);
    setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/New_York' });
    resetStudySync();
    await pass(1);
    expect(listTrades(journal)).toHaveLength(1);
  });

  it('reads a file on that is written in bits, and from the start when it was written anew', async () => {
    const path = join(study, 'fills__ES.jsonl');
    const [entry = '', exit = ''] = trade().map((line) => JSON.stringify(line));
    mkdirSync(study);
    for (const bit of [entry, `\n${exit.slice(0, 60)}`, exit.slice(60)]) {
      expect(listTrades(journal)).toEqual([]);
      appendFileSync(path, bit);
      await pass(1);
    }
    expect(listTrades(journal)).toHaveLength(1);
    write('fills__ES.jsonl', ...trade('NQH25.CME'), ...trade());
    await pass(1);
    expect(listTrades(journal).map(({ symbol }) => symbol)).toEqual(['NQ', 'ES']);
  });

  it('waits for the rest of an order that may turn the position, but not for ever', async () => {
    const [entry = {}, exit = {}] = trade();
    const turning = { ...exit, note: 'Breakout' };
    write('fills__ES.jsonl', entry, turning);
    await pass(2);
    expect(listTrades(journal)).toEqual([]);
    write('fills__ES.jsonl', entry, turning, { ...turning, position: -1 });
    await pass(1);
    expect(listTrades(journal)).toMatchObject([{ note: '' }]);

    const lines: object[] = trade('NQH25.CME').map((line) => ({ ...line, note: `Order ${line.order}` }));
    for (const stop of [4990, 4991, 4992, 4993, 4994]) {
      lines.push({ v: 1, kind: 'bracket', symbol: 'NQH25.CME', account: 'Sim2', order: 3, stop });
      write('fills__NQ.jsonl', ...lines);
      await pass(1);
    }
    expect(listTrades(journal)).toMatchObject([{ note: 'Order 1; Order 2' }, { note: '' }]);
  });

  it('waits for nothing more in a file of an evening long ago', async () => {
    const lines = ['ESH25.CME', 'NQH25.CME'].flatMap((symbol) => trade(symbol));
    write('fills__all.jsonl', ...lines.map((line, place) => ({ ...line, note: `Order ${place}` })));
    const before = new Date(Date.now() - 60_000);
    utimesSync(join(study, 'fills__all.jsonl'), before, before);
    await pass(1);
    expect(services.pushResult).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ added: 2 }));
  });

  it('tries a locked file again until it can be read', async () => {
    await pass(1);
    write('fills__ES.jsonl', ...trade());
    vi.mocked(readFileSync).mockImplementationOnce(() => {
      throw Object.assign(new Error('locked'), { code: 'EBUSY', syscall: 'open' });
    });
    await pass(1);
    expect(listTrades(journal)).toEqual([]);
    await pass(1);
    expect(listTrades(journal)).toHaveLength(1);
    expect((await studyState(journal)).problem).toBeNull();
  });

  it('names a full drive once, and saves the trades when there is room', async () => {
    const told = vi.fn();
    setFullDriveNotifier(journal, told);
    const makeRoom = fillJournal(journal);
    const accounts = Array.from({ length: 40 }, (_, index) => `Sim${index}`);
    write('fills__ES.jsonl', ...accounts.flatMap((account) => trade().map((fill) => ({ ...fill, account }))));
    await pass(70);
    expect(told.mock.calls).toEqual([[true]]);
    makeRoom();
    await pass(30);
    expect(listTrades(journal)).toHaveLength(40);
  });

  it('reads nothing while switched off', async () => {
    setStudySync(journal, false);
    write('fills__ES.jsonl', ...trade());
    await pass(3);
    expect(listTrades(journal)).toEqual([]);
  });

  it('says which trades it had to leave out', async () => {
    write('fills__FDAXH.jsonl', ...trade('FDAXH25.EUREX'));
    write('fills__FDAXM.jsonl', ...trade('FDAXM25.EUREX'));
    await pass(1);
    write('fills__ES.jsonl', ...trade());
    await pass(1);
    const problem = "Trades in FDAXH25, FDAXM25 were left out: Kestrune doesn't know their tick size.";
    expect((await studyState(journal)).problem).toBe(problem);
    // Until they are read again, it still stands.
    expect((await requestResend(journal)).problem).toBe(problem);
    for (const name of ['fills__FDAXH.jsonl', 'fills__FDAXM.jsonl']) rmSync(join(study, name));
    await pass(1);
    expect((await studyState(journal)).problem).toBeNull();
  });
});

describe('asking for the trades again', () => {
  const status = (secondsAgo: number, more = {}) => ({
    time: new Date(Date.now() - secondsAgo * 1000).toISOString(),
    symbol: 'ESH25.CME',
    account: 'Sim1',
    study: '1.4.1',
    ...more,
  });

  it('brings deleted trades back, and ends when the charts have answered', async () => {
    write('fills__ES.jsonl', ...trade());
    write('status__ES.json', status(14, { resent: '' }));
    write('status__NQ.json', status(15, { symbol: 'NQH25.CME' }));
    await pass(1);
    deleteTrades(journal, [listTrades(journal)[0]?.id ?? 0]);
    setAllowReimport(journal, true);
    resetStudySync();
    await pass(1);
    expect(listTrades(journal)).toEqual([]);

    write('status__ES.json', status(0, { resent: '' }));
    const { resend } = await requestResend(journal);
    expect(resend).toMatchObject({ asked: 1, answered: 0, done: false, outdated: 0 });
    expect(readFileSync(join(study, 'kestrune-commands.txt'), 'utf8')).toBe(
      `# Written by Kestrune Trading Journal; read by the Kestrune Fillwire study.\r\nresend=${resend?.id}\r\n`,
    );
    write('status__ES.json', status(0, { resent: resend?.id }));
    await pass(1);
    expect((await studyState(journal)).resend).toMatchObject({ answered: 1, added: 1, done: false });
    await pass(1);
    expect((await studyState(journal)).resend?.done).toBe(true);
    expect(listTrades(journal)).toHaveLength(1);
  });

  it('counts the same chart of two installs as two', async () => {
    const other = join(data, 'Other');
    setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: data, extraDataFolders: [other] });
    write('status__ES.json', status(0, { resent: '' }));
    write('../Other/Kestrune/status__ES.json', status(0, { resent: '' }));
    const { resend } = await requestResend(journal);
    write('status__ES.json', status(0, { resent: resend?.id }));
    expect((await studyState(journal)).resend).toMatchObject({ asked: 2, answered: 1 });
  });

  it('gives up on a chart that does not answer', async () => {
    write('status__ES.json', status(0));
    await requestResend(journal);
    await pass(29);
    expect((await studyState(journal)).resend).toMatchObject({ answered: 0, outdated: 1, done: false });
    await pass(1);
    expect((await studyState(journal)).resend?.done).toBe(true);
  });
});

describe('screenshots', () => {
  const shot = {
    v: 1,
    kind: 'shot',
    event: 'exit',
    symbol: 'ESH25.CME',
    account: 'Sim1',
    fillTime: '2025-03-04T15:35:00.000Z',
    mode: 'desktop',
    image: 'shot-1.png',
    taken: '2025-03-04T15:35:02.000Z',
    monitor: { x: 1921, y: 0, width: 2560, height: 1439 },
  };
  const shotsOfTrade = () => listScreenshots(journal, { tradeId: listTrades(journal)[0]?.id ?? 0 });

  it('attaches a finished picture once its trade is there', async () => {
    write('shots/shot-1.json', shot);
    write('shots/shot-1.png', { png: true });
    await pass(5);
    expect(existsSync(join(study, 'shots', 'shot-1.png'))).toBe(true);

    write('fills__ES.jsonl', ...trade());
    await pass(1);
    const [attached] = shotsOfTrade();
    expect(attached).toMatchObject({ caption: 'Exit · Display 2', capturedAt: shot.taken });
    expect(readdirSync(shots)).toEqual([attached?.fileName]);
    expect(readdirSync(join(study, 'shots'))).toEqual([]);
    expect(services.pushShots).toHaveBeenCalledExactlyOnceWith(1);
  });

  it('attaches a picture only once while its file cannot be deleted', async () => {
    const remove = vi.mocked(rmSync).getMockImplementation();
    vi.mocked(rmSync).mockImplementation((path, options) => {
      if (String(path).endsWith('shot-1.png')) throw Object.assign(new Error('locked'), { code: 'EBUSY' });
      remove?.(path, options);
    });
    write('fills__ES.jsonl', ...trade());
    write('shots/shot-1.json', { ...shot, mode: 'chart' });
    write('shots/shot-1.png', { png: true });
    await pass(6);
    expect(shotsOfTrade()).toMatchObject([{ caption: 'Exit · Chart' }]);
    expect(console.error).toHaveBeenCalledOnce();

    vi.mocked(rmSync).mockImplementation((path, options) => remove?.(path, options));
    await pass(1);
    expect(readdirSync(join(study, 'shots'))).toEqual([]);
    expect(shotsOfTrade()).toHaveLength(1);
  });

  it('leaves no copy behind when recording the picture fails', async () => {
    journal.exec(`CREATE TRIGGER full BEFORE INSERT ON screenshots BEGIN SELECT RAISE(ABORT, 'disk full'); END`);
    write('fills__ES.jsonl', ...trade());
    write('shots/shot-1.json', shot);
    write('shots/shot-1.png', { png: true });
    await pass(5);
    expect(readdirSync(shots)).toEqual([]);
    expect(console.error).toHaveBeenCalledOnce();
    journal.exec('DROP TRIGGER full');
    await pass(1);
    expect(shotsOfTrade()).toHaveLength(1);
  });

  it('finds the trade of a picture anew when a restore comes between', async () => {
    let answer = (_displays: DisplayInfo[]) => {};
    const asked = new Promise<DisplayInfo[]>((resolve) => {
      answer = resolve;
    });
    services.listDisplays.mockReturnValueOnce(asked);
    write('fills__ES.jsonl', ...trade());
    write('shots/shot-1.json', shot);
    write('shots/shot-1.png', { png: true });
    await pass(5);
    const [id = 0] = listTrades(journal).map((shown) => shown.id);
    // In the restored journal, another trade has the id.
    const other = saveTestTrade(journal, { account: 'Other' });
    journal.exec(`UPDATE trades SET id = 99 WHERE id = ${id}; UPDATE trades SET id = ${id} WHERE id = ${other}`);
    resetStudySync();
    answer([]);
    await pass(2);
    expect(journal.prepare('SELECT trade_id FROM screenshots').pluck().all()).toEqual([99]);
  });

  it('waits with them while the drive of the chosen folder is away', async () => {
    const drive = join(data, 'drive');
    writeFileSync(join(data, 'media-folder.json'), JSON.stringify({ folder: join(drive, 'Kestrune screenshots') }));
    loadMediaFolder(data);
    write('fills__ES.jsonl', ...trade());
    write('shots/shot-1.json', shot);
    write('shots/shot-1.png', { png: true });
    await pass(200);
    expect([existsSync(drive), readdirSync(join(study, 'shots')).length, shotsOfTrade()]).toEqual([false, 2, []]);
    mkdirSync(join(drive, 'Kestrune screenshots'), { recursive: true });
    await pass(2);
    expect(shotsOfTrade()).toHaveLength(1);
  });

  it.each([
    { name: 'empty', left: '' },
    { name: 'missing', left: null },
    { name: 'cut off', left: '\x89PNG' },
  ])('deletes no original whose copy a power cut left $name', async ({ left }) => {
    const picture = '\x89PNG chart IEND\xaeB`\x82';
    write('fills__ES.jsonl', ...trade());
    write('shots/shot-1.json', shot);
    write('shots/shot-1.png');
    writeFileSync(join(study, 'shots', 'shot-1.png'), picture, 'latin1');
    await pass(4);
    const [name = ''] = readdirSync(shots);
    if (left === null) rmSync(join(shots, name));
    else writeFileSync(join(shots, name), left, 'latin1');
    // The program ended before it came to the originals.
    write('shots/shot-1.json', shot);
    writeFileSync(join(study, 'shots', 'shot-1.png'), picture, 'latin1');
    await pass(4);
    expect(readdirSync(join(study, 'shots'))).toEqual([]);
    expect(readdirSync(shots)).toEqual([name]);
    expect(readFileSync(join(shots, name), 'latin1')).toBe(picture);
    expect(shotsOfTrade()).toHaveLength(1);
  });

  it('drops descriptions that are no use', async () => {
    write('shots/bad-name.json', { ...shot, image: '../shot-1.png' });
    write('shots/no-image.json', { ...shot, image: 'never.png' });
    await pass(3);
    expect(readdirSync(join(study, 'shots'))).toEqual(['no-image.json']);
    await pass(120);
    expect(readdirSync(join(study, 'shots'))).toEqual([]);
  });
});

it('follows one Sierra Chart while the folder of another does not answer', async () => {
  const asleep = join(data, 'asleep');
  const stat = vi.spyOn(promptFiles, 'stat');
  stat.mockImplementation(async (path) => (path.startsWith(asleep) ? new Promise(() => {}) : statSync(path)));
  setExcursionSettings(journal, { source: 'import', dataFolder: asleep, extraDataFolders: [data] });
  write('fills__ES.jsonl', ...trade());
  await pass(3);
  expect(listTrades(journal)).toHaveLength(1);
  const state = studyState(journal);
  await pass(1);
  expect((await state).folders.map(({ found }) => found)).toEqual([false, true]);
  expect((await state).dataFolder).toMatchObject({ found: false });
  // A drive that sleeps isn't missing.
  await pass(5);
  expect(services.pushResult).not.toHaveBeenCalledWith(expect.objectContaining({ ok: false }));
  expect(foldersFound(journal)).toEqual([data]);
  expect(stat.mock.calls.filter(([path]) => path === join(asleep, 'Kestrune'))).toHaveLength(1);
});

it('writes the screenshot settings into the study folder of each Sierra Chart that is there', async () => {
  const gone = join(data, 'gone');
  const wrong = join(data, 'wrong');
  const idle = join(data, 'idle');
  for (const folder of [wrong, join(idle, 'Kestrune')]) mkdirSync(folder, { recursive: true });
  writeFileSync(join(data, 'ESU26-CME.scid'), '');
  setExcursionSettings(journal, { source: 'import', dataFolder: data, extraDataFolders: [gone, wrong, idle] });
  await pass(1);
  expect(readFileSync(join(study, 'screenshot-settings.txt'), 'utf8').split('\r\n').slice(2)).toEqual([
    'version=1',
    'trigger=off',
    'mode=desktop',
    'entryDelay=0',
    'exitDelay=0',
    'scaleDelay=1',
    '',
  ]);
  expect(existsSync(gone)).toBe(false);
  expect(readdirSync(wrong)).toEqual([]);
  expect(readdirSync(join(idle, 'Kestrune'))).toEqual(['screenshot-settings.txt']);
});

it('says once that the Data folder is missing to a trader whose trades come from the study', async () => {
  const moved = join(data, 'moved');
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: moved });
  await pass(5);
  expect(services.pushResult).not.toHaveBeenCalled();
  saveTestTrade(journal, { sourceId: '7|x' }, STUDY_SOURCE);
  await pass(5);
  const message = expect.stringContaining("Can't find Sierra Chart's Data folder");
  expect(services.pushResult.mock.calls).toMatchObject([[{ ok: false, message }]]);
  mkdirSync(moved);
  await pass(2);
  expect(services.pushResult.mock.calls.slice(1)).toMatchObject([[{ ok: true, returned: moved, over: [message] }]]);
});
