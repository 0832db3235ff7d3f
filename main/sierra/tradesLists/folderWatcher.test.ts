import {
  appendFileSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readdirSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import {
  type AutoImportResult,
  type AutoImportSettings,
  countPendingTrades,
  type PendingImport,
} from '../../../shared/settings/autoImport';
import { pause } from '../../platform/pause';
import { quietPage } from '../../platform/quietPage';
import { type Journal, openDatabase } from '../../store/database';
import { setFullDriveNotifier } from '../../store/fullDrive';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { setAllowReimport, setAutoImport } from '../../store/settings';
import { fillJournal } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { saveTrades } from '../../store/trades/saveTrades';
import { listTrades } from '../../store/trades/trades';
import { promptFiles } from '../files/promptFiles';
import {
  answerPendingImports,
  applyAutoImport,
  lastAutoImport,
  pendingImports,
  restartAutoImport,
  startAutoImport,
} from './folderWatcher';
import { importSierraFile, readTradesList } from './importTradesList';

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  // Other programs write and delete on the same drive.
  const statfsSync = () => ({ bavail: 0, bsize: 1 });
  return { ...fs, openSync: vi.fn(fs.openSync), statfsSync };
});
vi.mock('../../platform/quietPage', { spy: true });
vi.mock('node:fs/promises', async () => (await import('../files/promptFiles')).promptFiles);

const HEADER =
  'Symbol\tTrade Type\tEntry DateTime\tExit DateTime\tEntry Price\tExit Price\tTrade Quantity\tProfit/Loss (C)\tFlatToFlat Max Open Profit (C)\tFlatToFlat Max Open Loss (C)\tCommission (C)\tNote\tAccount';
const row = (day: string) =>
  `ESZ5.CME\tLong\t2025-03-${day} 09:30:00\t2025-03-${day} 09:35:00\t5000\t5001\t1\t50\t75\t-25\t0\t\tSim1`;

let folder: string;
let journal: Journal;
let stop = () => {};
const results: AutoImportResult[] = [];
const waiting: PendingImport[][] = [];

beforeEach(() => {
  vi.useFakeTimers();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openDatabase(':memory:');
  results.length = 0;
  waiting.length = 0;
});
afterEach(() => {
  stop();
  journal.close();
  rmSync(folder, { recursive: true });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

function start(settings: Partial<AutoImportSettings>): void {
  setAutoImport(journal, { enabled: true, folder, confirm: false, extraFolders: [], ...settings });
  stop = startAutoImport(
    journal,
    (result) => results.push(result),
    (files) => waiting.push(files),
    { freeFiles() {}, onAdded() {}, onChanged() {} },
  );
}

function save(name: string, ...lines: string[]): string {
  const path = join(folder, name);
  writeFileSync(path, lines.map((line) => `${line}\n`).join(''));
  return path;
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

describe('without asking', () => {
  it('names a full drive once, and imports the list when there is room', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const told = vi.fn();
    setFullDriveNotifier(journal, told);
    start({});
    const makeRoom = fillJournal(journal);
    save('list.txt', HEADER, ...Array.from({ length: 28 }, (_, day) => row(String(day + 1).padStart(2, '0'))));
    await pass(70);
    expect(told.mock.calls).toEqual([[true]]);
    expect(results).toMatchObject([{ ok: false, message: expect.stringContaining('No trades were changed') }]);
    makeRoom();
    await pass(30);
    expect(results.slice(1)).toMatchObject([{ ok: true, added: 28 }]);
  });

  it('imports what is there after a second and what is saved later once it has settled', async () => {
    save('first.TXT', HEADER, row('04'));
    save('notes.txt', 'Buy milk');
    mkdirSync(join(folder, 'folder.txt'));
    start({});
    await pass(1);
    expect(results).toMatchObject([{ ok: true, fileName: 'first.TXT', added: 1 }]);

    // A list that is being written doesn't rest for long enough to be taken.
    for (let day = 10; day < 15; day += 1) {
      save('second.txt', HEADER, ...Array.from({ length: day - 9 }, (_, index) => row(String(10 + index))));
      await pass(1);
    }
    expect(results).toHaveLength(1);
    await pass(2);
    expect(results.slice(1)).toMatchObject([{ ok: true, fileName: 'second.txt', added: 5 }]);
    await pass(10);
    expect(results).toHaveLength(2);
  });

  it('waits for the end of a list whose writing pauses, and takes one that never gets a line end', async () => {
    start({});
    const path = save('list.txt', HEADER, row('04'));
    appendFileSync(path, row('05').replace('Sim1', 'Live'));
    await pass(10);
    expect(results).toEqual([]);
    appendFileSync(path, '-2041');
    await pass(31);
    expect(results).toMatchObject([{ ok: true, added: 2 }]);
    expect(listTrades(journal).map(({ account }) => account)).toEqual(['Live-2041', 'Sim1']);
  });

  it('tries a locked list again until it can be read', async () => {
    start({});
    const locked = Object.assign(new Error('locked'), { code: 'EBUSY', syscall: 'open' });
    vi.mocked(openSync).mockImplementation(() => {
      throw locked;
    });
    save('list.txt', HEADER, row('04'));
    await pass(10);
    expect(results).toEqual([]);
    vi.mocked(openSync).mockReset();
    await pass(1);
    expect(results).toMatchObject([{ ok: true, added: 1 }]);
  });

  it('tells a repeating failure once, and again after something else happened', async () => {
    const missing = join(folder, 'gone');
    start({ extraFolders: [missing] });
    await pass(3);
    const failure = {
      ok: false,
      message: `Can't find the folder ${missing}. If you no longer use it, take it off the list in Settings → Sierra Chart → Import.`,
    };
    expect(results).toMatchObject([failure]);

    save('empty.txt', HEADER);
    await pass(4);
    expect(results).toMatchObject([failure, failure]);
    expect(lastAutoImport()).toMatchObject(failure);
  });
});

describe('a folder', () => {
  it('says nothing of what came from the one before', async () => {
    save('list.txt', HEADER, row('04'));
    start({});
    await pass(2);
    expect(lastAutoImport()).toMatchObject({ ok: true, added: 1 });
    for (const enabled of [false, true]) {
      setAutoImport(journal, { enabled, folder: join(folder, 'other'), confirm: true, extraFolders: [] });
      applyAutoImport(journal);
    }
    expect(lastAutoImport()).toBeNull();
  });

  it('is told of when it goes, when it comes back while another is away, and when it goes again', async () => {
    const other = join(folder, 'other');
    start({ extraFolders: [other, join(folder, 'away')] });
    for (const isThere of [false, true, false]) {
      if (isThere) mkdirSync(other);
      else rmSync(other, { recursive: true, force: true });
      await pass(3);
    }
    const gone = { ok: false, message: expect.stringContaining(other) };
    const away = { ok: false, message: expect.stringContaining('away') };
    expect(results).toMatchObject([gone, away, { ok: true, added: 0, returned: other }, gone]);
  });

  it('is no longer called missing once another is chosen, be that missing, too', async () => {
    const moved = join(folder, 'moved');
    const choose = (path: string, extraFolders: string[] = []) => {
      setAutoImport(journal, { enabled: true, folder: path, confirm: false, extraFolders });
      applyAutoImport(journal);
    };
    const told = (name: string, advice: string) => ({
      ok: false,
      message: expect.stringMatching(`${name}. ${advice}`),
    });
    const over = (name: string) => ({ ok: true, over: [expect.stringContaining(name)] });
    start({ folder: moved });
    await pass(3);
    choose(join(folder, 'mistyped'));
    await pass(3);
    expect(lastAutoImport()).toMatchObject(told('mistyped', 'Choose'));
    choose(moved);
    await pass(3);
    // A list was imported by hand from the right one.
    choose(folder, [moved]);
    await pass(3);
    choose(folder);
    expect(results).toMatchObject([
      told('moved', 'Choose'),
      over('moved'),
      told('mistyped', 'Choose'),
      over('mistyped'),
      told('moved', 'Choose'),
      over('moved'),
      told('moved', 'If you no longer use it'),
      over('moved'),
    ]);
    expect(lastAutoImport()).toBeNull();
  });

  it('that does not answer holds up no other, and is asked once', async () => {
    const asleep = join(folder, 'asleep');
    mkdirSync(asleep);
    writeFileSync(join(asleep, 'late.txt'), `${HEADER}\n${row('05')}\n`);
    const readdir = vi.spyOn(promptFiles, 'readdir');
    let answer = () => {};
    const answered = new Promise<void>((resolve) => {
      answer = resolve;
    });
    readdir.mockImplementation(async (path) => {
      if (path === asleep) await answered;
      return readdirSync(path);
    });
    save('list.txt', HEADER, row('04'));
    start({ extraFolders: [asleep] });
    await pass(24);
    expect(results).toMatchObject([{ ok: true, fileName: 'list.txt', added: 1 }]);
    expect(readdir.mock.calls.filter(([path]) => path === asleep)).toHaveLength(1);

    answer();
    await pass(3);
    expect(results.slice(1)).toMatchObject([{ ok: true, fileName: 'late.txt', added: 1 }]);
  });
});

describe('with a question first', () => {
  it('holds a file with new trades until the trader answers', async () => {
    start({ confirm: true });
    const taken = save('taken.txt', HEADER, row('04'));
    const declined = save('declined.txt', HEADER, row('05'), row('06'));
    await pass(3);
    expect(pendingImports().map(({ fileName, newTrades }) => [fileName, newTrades])).toEqual(
      expect.arrayContaining([
        ['taken.txt', 1],
        ['declined.txt', 2],
      ]),
    );
    expect(listTrades(journal)).toEqual([]);

    await answerPendingImports(journal, [taken, join(folder, 'never-asked.txt')], [taken, declined]);
    expect(results).toMatchObject([{ ok: true, fileName: 'taken.txt', added: 1 }]);
    expect(waiting.at(-1)).toEqual([]);
    await pass(10);
    expect(pendingImports()).toEqual([]);
  });

  it('counts a trade that stands in several files once', async () => {
    start({ confirm: true });
    save('a.txt', HEADER, row('04'), row('05'));
    save('b.txt', HEADER, row('04'), row('05'), row('06'));
    save('c.txt', HEADER, row('05'), row('06'), row('07'));
    await pass(3);
    expect(waiting).toHaveLength(1);
    const total = (...names: string[]) =>
      countPendingTrades(pendingImports().filter(({ fileName }) => names.includes(fileName)));
    expect([total('a.txt', 'b.txt', 'c.txt'), total('a.txt', 'c.txt'), total('a.txt', 'b.txt'), total()]).toEqual([
      4, 4, 3, 0,
    ]);
  });

  it('asks about a declined file again only when it has changed, even after a restart', async () => {
    const path = save('list.txt', HEADER, row('04'));
    start({ confirm: true });
    await pass(2);
    await answerPendingImports(journal, [], [path]);
    stop();
    start({ confirm: true });
    await pass(5);
    expect(pendingImports()).toEqual([]);
    save('list.txt', HEADER, row('04'), row('05'));
    await pass(3);
    expect(pendingImports()).toMatchObject([{ newTrades: 2 }]);
  });

  it('asks only about what an import by hand has left', async () => {
    start({ confirm: true });
    const path = save('a.txt', HEADER, row('04'));
    save('b.txt', HEADER, row('04'), row('05'));
    await pass(3);
    importSierraFile(journal, path, { freeFiles() {}, onAdded() {}, onChanged() {} });
    applyAutoImport(journal);
    await pass(3);
    expect(pendingImports()).toMatchObject([{ fileName: 'b.txt', newTrades: 1 }]);
  });

  it('takes the commissions of trades that the companion study has brought without asking', async () => {
    const path = save('list.txt', HEADER, row('04').replace('\t-25\t0\t', '\t-25\t4.20\t'));
    const fills = readTradesList(journal, path).trades.map((trade) => ({ ...trade, commission: 0, sourceId: '1|x' }));
    saveTrades(journal, fills, STUDY_SOURCE);
    start({ confirm: true });
    await pass(3);
    expect(waiting).toEqual([]);
    expect(listTrades(journal)).toMatchObject([{ commission: 4.2 }]);
  });

  it('releases a file that no longer brings anything new', async () => {
    start({ confirm: true });
    save('list.txt', HEADER, row('04'));
    await pass(3);
    save('list.txt', HEADER);
    await pass(3);
    expect(waiting.map((files) => files.length)).toEqual([1, 0]);
  });

  it('reports a list that cannot be read and imports nothing', async () => {
    start({ confirm: true });
    save('broken.txt', HEADER, row('04').replace('Long', 'Both'));
    await pass(3);
    expect(results).toMatchObject([{ ok: false, message: 'broken.txt: Line 2: unknown trade type "Both".' }]);
  });

  it('never imports when looking at the file failed for a moment', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    start({ confirm: true });
    await pass(0);
    save('list.txt', HEADER, row('04'));
    const prepare = vi.spyOn(journal, 'prepare');
    await pass(1);
    prepare.mockImplementation((sql: string) => {
      if (sql.includes('json_each')) throw new Error('busy');
      return Object.getPrototypeOf(journal).prepare.call(journal, sql);
    });
    await pass(2);
    prepare.mockRestore();
    expect(results).toMatchObject([
      {
        ok: false,
        message: 'list.txt: Something went wrong while importing automatically. No trades were changed.',
      },
    ]);
    expect(listTrades(journal)).toEqual([]);
  });
});

it('starts over without held files when the folders change', async () => {
  start({ confirm: true });
  save('list.txt', HEADER, row('04'));
  await pass(3);
  setAutoImport(journal, { enabled: false, folder, confirm: true, extraFolders: [] });
  applyAutoImport(journal);
  expect(waiting.map((files) => files.length)).toEqual([1, 0]);
  save('other.txt', HEADER, row('05'));
  await pass(5);
  expect(pendingImports()).toEqual([]);
});

it('takes its files again for a restored journal that lacks their trades', async () => {
  save('list.txt', HEADER, row('04'));
  start({});
  await pass(2);
  const imported = journal;
  journal = openDatabase(':memory:');
  setAutoImport(journal, { enabled: true, folder, confirm: false, extraFolders: [] });
  restartAutoImport(journal);
  await pass(2);
  expect(listTrades(journal)).toHaveLength(1);
  imported.close();
});

describe('a run of files', () => {
  it('is told of at its end, with what each trade counts for once, and what failed last', async () => {
    save('1.txt', HEADER, row('04'));
    save('2.txt', HEADER, row('04'), row('05').replace('Long', 'Both'));
    save('3.txt', HEADER, row('04'), row('05'));
    save('4.txt', HEADER, row('04'), row('05'));
    save('5.txt', 'Symbol\tTrade Type\tEntry DateTime\tExit DateTime');
    start({});
    await pass(1);
    expect(results).toMatchObject([
      { ok: true, fileName: '2 Trades lists', added: 2 },
      {
        ok: false,
        message:
          '2 new trades imported from 2 Trades lists. 2.txt: Line 3: unknown trade type "Both". 1 more Trades list failed, too.',
      },
    ]);
  });

  it('gives way to a page that needs something', async () => {
    save('1.txt', HEADER, row('04'));
    save('2.txt', HEADER, row('05'));
    start({});
    vi.mocked(quietPage).mockImplementation(() => pause(5000));
    for (const trades of [0, 1, 2]) {
      await pass(4);
      expect(listTrades(journal)).toHaveLength(trades);
    }
    vi.mocked(quietPage).mockReset();
  });

  it('does not wait for hundreds of quiet moments', async () => {
    for (let day = 10; day < 30; day += 1) save(`${day}.txt`, HEADER, row(String(day)));
    start({});
    vi.mocked(quietPage).mockImplementation(() => pause(2000));
    await pass(11);
    expect(listTrades(journal)).toHaveLength(20);
    vi.mocked(quietPage).mockReset();
  });

  it('leaves a list alone that is being saved anew when its turn comes', async () => {
    save('1.txt', HEADER, row('04'));
    const path = save('2.txt', HEADER);
    start({});
    vi.mocked(quietPage).mockImplementation(async () => {
      await pause(31_000);
      appendFileSync(path, row('05').replace('Sim1', 'Live'));
      vi.mocked(quietPage).mockReset();
    });
    await pass(35);
    appendFileSync(path, '-2041\n');
    await pass(5);
    expect(listTrades(journal).map(({ account }) => account)).toEqual(['Live-2041', 'Sim1']);
  });

  it('goes on when its drive is there again', async () => {
    save('1.txt', HEADER, row('04'));
    save('2.txt', HEADER, row('05'));
    const away = `${folder}-away`;
    start({});
    vi.mocked(quietPage)
      .mockImplementationOnce(async () => {})
      .mockImplementationOnce(async () => renameSync(folder, away));
    await pass(5);
    expect(listTrades(journal)).toHaveLength(1);
    renameSync(away, folder);
    await pass(5);
    expect(listTrades(journal)).toHaveLength(2);
  });
});

describe('a practice run that is repeated after its trades were deleted', () => {
  const sim = (day: string) => `[Sim]${row(day)}`;
  const live = (day: string) => row(day).replace('Sim1', 'Live');
  it.each([
    { name: 'some are new', lists: [[sim('04'), sim('05'), sim('06')]], told: [1, 2] },
    { name: 'all are the same', lists: [[sim('04'), sim('05')]], told: [0, 2] },
    { name: 'the journal has the others', lists: [[sim('04'), live('07')]], told: [0, 1] },
    { name: 'several lists hold them', lists: [[sim('04')], [sim('05')], [sim('05')]], told: [0, 2] },
    { name: 'live trades were deleted, too', lists: [[live('08'), sim('06')]], told: [1, 0] },
    { name: 'deleted trades may come back', lists: [[sim('04')]], allow: true, told: [1, 0] },
  ])('says what stayed out when $name', async ({ lists, allow = false, told: [added, simsLeftOut] }) => {
    const first = save('first.txt', HEADER, sim('04'), sim('05'), live('07'), live('08'));
    importSierraFile(journal, first, { freeFiles() {}, onAdded() {}, onChanged() {} });
    rmSync(first);
    const deleted = listTrades(journal).filter(({ isSim, entryTime }) => isSim || entryTime.includes('-08T'));
    deleteTrades(
      journal,
      deleted.map(({ id }) => id),
    );
    setAllowReimport(journal, allow);

    start({ confirm: true });
    const paths = lists.map((lines, index) => save(`${index}.txt`, HEADER, ...lines));
    await pass(3);
    expect(pendingImports()).toMatchObject(added === 0 ? [] : [{ newTrades: added, simsLeftOut }]);
    await answerPendingImports(journal, paths, paths);
    expect(results).toMatchObject([{ added, simsLeftOut: { length: simsLeftOut } }]);
  });
});

describe('a later start', () => {
  const damaged = row('05').replaceAll('2025', '1899');
  it.each([
    { name: 'not one whose trades it imported', confirm: false, lines: [row('04')], reads: 0 },
    { name: 'not one that brought nothing new', confirm: true, lines: [], reads: 0 },
    {
      name: 'not one with a position that is still open',
      confirm: false,
      lines: [row('04').replace(/2025-03-04 09:35:00/, '')],
      reads: 0,
    },
    { name: 'not one that the trader skipped', confirm: true, lines: [row('04')], answer: true, reads: 0 },
    { name: 'one that waits for an answer', confirm: true, lines: [row('04')], reads: 1 },
    { name: 'one that failed', confirm: false, lines: [row('04').replace('Long', 'Both')], reads: 1 },
    { name: 'one with a damaged position', confirm: false, lines: [row('04'), damaged], reads: 1 },
  ])('reads $name', async ({ confirm, lines, answer = false, reads }) => {
    const path = save('list.txt', HEADER, ...lines);
    start({ confirm });
    await pass(2);
    if (answer) await answerPendingImports(journal, [], [path]);
    stop();
    const read = vi.spyOn(promptFiles, 'readFile');
    start({ confirm });
    await pass(2);
    expect(read).toHaveBeenCalledTimes(reads);
  });

  it('brings deleted trades back when they may come back, but none of a list that was skipped', async () => {
    save('list.txt', HEADER, row('04'));
    start({});
    await pass(2);
    const skipped = save('skipped.txt', HEADER, row('05'));
    setAutoImport(journal, { enabled: true, folder, confirm: true, extraFolders: [] });
    await pass(3);
    await answerPendingImports(journal, [], [skipped]);
    deleteTrades(
      journal,
      listTrades(journal).map(({ id }) => id),
    );
    for (const [allowed, trades] of [
      [false, 0],
      [true, 1],
    ] as const) {
      setAllowReimport(journal, allowed);
      stop();
      start({});
      await pass(2);
      expect(listTrades(journal)).toHaveLength(trades);
    }
  });

  it('tells once of a list that can’t be read, until it changes, and goes on saying it in the settings', async () => {
    const broken = [HEADER, row('04').replace('Long', 'Both')];
    const failure = { ok: false, message: expect.stringContaining('broken.txt: Line 2: unknown trade type "Both".') };
    const path = save('broken.txt', ...broken);
    start({});
    await pass(2);
    expect(results).toMatchObject([failure]);
    stop();
    start({});
    await pass(2);
    expect(results).toHaveLength(1);
    expect(lastAutoImport()).toMatchObject(failure);

    save('list.txt', HEADER, row('05'));
    await pass(3);
    expect(results.slice(1)).toMatchObject([{ ok: true, fileName: 'list.txt', added: 1 }]);
    expect(lastAutoImport()).toMatchObject(failure);
    for (const day of ['06', '07']) {
      save('broken.txt', ...broken, row(day));
      await pass(3);
    }
    expect(results.slice(2)).toMatchObject([failure, failure]);

    rmSync(path);
    await pass(3);
    expect(lastAutoImport()).toMatchObject({ ok: true, added: 1 });
  });

  it('asks again about the lists of a folder that was removed in between', async () => {
    const path = save('list.txt', HEADER, row('04'));
    start({ confirm: true });
    await pass(2);
    await answerPendingImports(journal, [], [path]);
    for (const watched of [null, folder]) {
      setAutoImport(journal, { enabled: true, folder: watched, confirm: true, extraFolders: [] });
      applyAutoImport(journal);
    }
    await pass(2);
    expect(pendingImports()).toHaveLength(1);
  });
});
