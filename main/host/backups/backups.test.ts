import {
  chmodSync,
  cpSync,
  existsSync,
  lstatSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  symlinkSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { copyFile, cp, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { BackupKind } from '../../../shared/settings/backup';
import { DEFAULT_EXCURSION_SETTINGS } from '../../../shared/trades/excursions';
import { deleteScreenshotFiles } from '../../screenshots/deleteScreenshotFiles';
import { enterFolder } from '../../screenshots/folderUsers';
import { saveMediaFolder } from '../../screenshots/mediaFolder';
import { renameLegacyScreenshots } from '../../screenshots/renameLegacyScreenshots';
import { makeUnreadable } from '../../screenshots/testUnreadable';
import type { Journal } from '../../store/database';
import {
  getAutoImport,
  getBackupSettings,
  getDashboardNotes,
  getExcursionSettings,
  getJournalId,
  getLastRestore,
  setAutoImport,
  setBackupSettings,
  setDashboardNotes,
  setExcursionSettings,
} from '../../store/settings';
import { importedTrade } from '../../store/testJournal';
import { saveTrades } from '../../store/trades/saveTrades';
import { listTrades } from '../../store/trades/trades';
import { type OpenJournal, openJournal } from '../openJournal';
import { markStaged } from './applyStagedRestore';
import { backUp } from './backUp';
import { listBackups, readBackups } from './backupFolder';
import { backupProblem, tryBackup } from './backupProblem';
import { backupsDone, inBackupTurn } from './backupTurn';
import { backupFolderName, createBackup } from './createBackup';
import { isDailyBackupDue, startDailyBackups } from './dailyBackups';
import { keepJournal, trustJournal } from './keptJournal';
import { backupRoot, changeBackupSettings, type JournalPlace } from './ownBackups';
import { restore } from './restore';
import { BackupError, isKnownDamaged, stageRestore } from './stageRestore';
import { attachPicture, closeTestPlace, openTestPlace } from './testPlace';

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  const { refusing } = await import('../../screenshots/testUnreadable');
  return {
    ...fs,
    cpSync: refusing(fs.cpSync),
    readdirSync: refusing(fs.readdirSync),
    readFileSync: refusing(fs.readFileSync),
    renameSync: vi.fn(fs.renameSync),
  };
});
vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  const { refusing } = await import('../../screenshots/testUnreadable');
  return {
    ...fs,
    copyFile: vi.fn(fs.copyFile),
    cp: vi.fn(refusing(fs.cp)),
    readdir: refusing(fs.readdir),
    readFile: refusing(fs.readFile),
    rename: vi.fn(fs.rename),
    rm: vi.fn(fs.rm),
  };
});

/** Files are still read and written in their own time. */
const fakeTime = () =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'] });

const HOUR = 3_600_000;
const SHOT = 'ESZ24_Sim1_20241105_093012_shot_1_ks0b7e11aa.png';
const LATER_SHOT = 'session_20241106_shot_1_ks0b7e11ab.png';
const LAST_SHOT = 'session_20241108_shot_1_ks0b7e11ae.png';
// Another journal's, which shares the screenshots folder.
const FOREIGN_SHOT = 'session_20241106_shot_1_ks0b7e11ac.png';
const OTHER_FOREIGN_SHOT = 'session_20241107_shot_1_ks0b7e11ad.png';

let root = '';
let backups = '';
let opened: OpenJournal;
let place: JournalPlace;

beforeEach(async () => {
  ({ root, backups, opened, place } = await openTestPlace());
});
afterEach(async () => {
  vi.useRealTimers();
  vi.mocked(rename).mockReset();
  await closeTestPlace({ root, opened });
});

const shots = () => readdirSync(join(place.folders.data, 'screenshots')).sort();
const isOpenToOthers = (path: string) => process.platform !== 'win32' && (statSync(path).mode & 0o077) !== 0;
const addShot = (name: string) => writeFileSync(join(place.folders.data, 'screenshots', name), name);
const attachShot = (name: string) => attachPicture(place.journal, join(place.folders.data, 'screenshots'), name);

describe('backing up', () => {
  it('copies the journal and the screenshots, and nothing else', async () => {
    addShot(SHOT);
    addShot('desktop.ini');
    const made = await backUp(place, 'manual');
    const folder = join(backups, made.name);
    expect(readdirSync(folder).sort()).toEqual(['backup.json', 'kestrune.db', 'screenshots']);
    expect(readdirSync(join(folder, 'screenshots'))).toEqual([SHOT]);
    expect(isOpenToOthers(folder)).toBe(false);
    expect(Object.keys(JSON.parse(readFileSync(join(folder, 'backup.json'), 'utf8')))).toEqual([
      'app',
      'kind',
      'createdAt',
      'schemaVersion',
      'trades',
      'journal',
      'id',
      'sizeBytes',
      'missingScreenshots',
    ]);
    expect(await readBackups(backups)).toEqual([made]);
  });

  it.each([
    { name: 'an empty one', spoil: (path: string) => writeFileSync(path, ''), missing: 1 },
    { name: 'one that can’t be read', spoil: makeUnreadable, missing: 1 },
    { name: 'a folder that can’t be read', spoil: (path: string) => makeUnreadable(dirname(path)), missing: 2 },
  ])('goes without screenshots that it can’t have, and tells how many: $name', async ({ spoil, missing }) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    for (const name of [SHOT, LATER_SHOT]) attachShot(name);
    spoil(join(place.folders.data, 'screenshots', SHOT));
    await backUp(place, 'manual');
    expect(await listBackups(backups)).toMatchObject([{ missingScreenshots: missing }]);
  });

  it('names a second backup of the same second apart', async () => {
    const moment = new Date(2024, 10, 5, 9, 3, 7);
    const options = { backupFolder: backups, screenshotsFolder: root, moment };
    const nameOf = async (kind: BackupKind) => (await createBackup(place.journal, { ...options, kind })).name;
    expect(await nameOf('manual')).toBe('Kestrune 2024-11-05 09-03-07');
    expect(await nameOf('daily')).toBe('Kestrune 2024-11-05 09-03-07 (2)');
    expect(await nameOf('before-change')).toBe('Kestrune 2024-11-05 09-03-07 before change');
  });

  it('takes the leftovers of one that was cut off along, as soon as they can be deleted', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const leftover = 'Kestrune 2024-11-05 09-30-12.partial';
    mkdirSync(join(backups, leftover, 'screenshots'), { recursive: true });
    vi.mocked(rm).mockRejectedValueOnce(new Error('in use'));
    const { name } = await backUp(place, 'daily');
    expect(readdirSync(backups)).toEqual([name, leftover].sort());
    const next = await backUp(place, 'daily');
    expect(readdirSync(backups)).toEqual([next.name]);
  });

  it('leaves alone what another PC is just backing up into the same folder', async () => {
    const underWay = `${backupFolderName(new Date(), 'daily')}.partial`;
    mkdirSync(join(backups, underWay), { recursive: true });
    await backUp(place, 'daily');
    expect(readdirSync(backups)).toContain(underWay);
  });

  it('is no backup when a part of it goes meanwhile, with its drive or as a leftover', async () => {
    addShot(SHOT);
    const { name } = await backUp(place, 'daily');
    vi.mocked(cp).mockImplementationOnce(async (picture, copy, options) => {
      rmSync(join(String(copy), '..', '..'), { recursive: true });
      await cp(picture, copy, options);
    });
    await expect(backUp(place, 'daily')).rejects.toThrow('ENOENT');
    expect(readdirSync(backups)).toEqual([name]);
  });

  it('leaves nothing behind when it fails, and words the problem', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // A file where the backup folder should be.
    const file = join(root, 'file');
    writeFileSync(file, '');
    setBackupSettings(place.journal, { autoDaily: true, folder: join(file, 'inside'), keep: 1 });
    expect(await tryBackup(() => backUp(place, 'manual'))).toEqual({
      ok: false,
      message: 'Something went wrong while backing up.',
    });
    expect(backupProblem()).toBe('Something went wrong while backing up.');
    setBackupSettings(place.journal, { autoDaily: true, folder: null, keep: 1 });
    await backUp(place, 'manual');
    expect(backupProblem()).toBeNull();
  });
});

describe('the daily backup', () => {
  const now = Date.parse('2024-11-05T12:00:00.000Z');
  const made = (kind: BackupKind, createdAt: string) => ({ kind, createdAt });
  it.each([
    { name: 'without any backup', backups: [], due: true },
    { name: 'after a manual one yesterday evening', backups: [made('manual', '2024-11-04T12:00:01.000Z')], due: false },
    { name: 'a day after the last', backups: [made('daily', '2024-11-04T12:00:00.000Z')], due: true },
    { name: 'after a safety copy only', backups: [made('before-change', '2024-11-05T11:00:00.000Z')], due: true },
    { name: 'after one from a wrong clock', backups: [made('daily', '2031-11-05T12:00:00.000Z')], due: true },
    { name: 'after an unreadable date', backups: [made('daily', 'yesterday')], due: true },
  ])('is due $name: $due', ({ backups: list, due }) => expect(isDailyBackupDue(list, now)).toBe(due));

  const pass = async (ms: number) => {
    vi.advanceTimersByTime(ms);
    await backupsDone();
  };

  it.each([
    {
      folder: 'that is away',
      fail: () => {
        const file = join(root, 'file');
        writeFileSync(file, '');
        setBackupSettings(place.journal, { autoDaily: true, folder: join(file, 'inside'), keep: 1 });
      },
    },
    {
      folder: 'that is there, on a full drive',
      fail: () => {
        addShot(SHOT);
        mkdirSync(backups);
        const full = Object.assign(new Error('full'), { code: 'ENOSPC' });
        vi.mocked(cp).mockRejectedValueOnce(full).mockRejectedValueOnce(full);
      },
    },
  ])('waits a day after a failure in a folder $folder', async ({ fail }) => {
    fakeTime();
    vi.spyOn(console, 'error').mockImplementation(() => {});
    fail();
    const stop = startDailyBackups(place);
    await pass(30_000);
    setBackupSettings(place.journal, { autoDaily: true, folder: null, keep: 1 });
    await pass(23 * HOUR);
    expect(await listBackups(backups)).toEqual([]);
    await pass(2 * HOUR);
    expect((await listBackups(backups)).map(({ kind }) => kind)).toEqual(['daily']);
    stop();
  });

  it('comes with the next check once its drive is back, but waits after one that dropped out in the middle', async () => {
    fakeTime();
    vi.spyOn(console, 'error').mockImplementation(() => {});
    addShot(SHOT);
    const [drive, drawer] = [join(root, 'drive'), join(root, 'drawer')];
    const folder = join(drive, 'backups');
    mkdirSync(folder, { recursive: true });
    const disconnect = async () => {
      renameSync(drive, drawer);
      // No folder can be made inside a file.
      writeFileSync(drive, '');
    };
    const connect = () => {
      rmSync(drive);
      renameSync(drawer, drive);
    };
    const backupsAfter = async (hours: number) => {
      await pass(hours * HOUR);
      return (await listBackups(folder)).length;
    };
    setBackupSettings(place.journal, { autoDaily: true, folder, keep: 9 });
    const stop = startDailyBackups(place);
    await disconnect();
    await pass(30_000);
    await pass(3 * HOUR);
    connect();
    expect(await backupsAfter(1)).toBe(1);

    expect(await backupsAfter(23)).toBe(1);
    vi.mocked(cp).mockImplementationOnce(disconnect);
    await pass(HOUR);
    connect();
    expect(await backupsAfter(1)).toBe(1);
    await disconnect();
    await pass(HOUR);
    connect();
    expect(await backupsAfter(1)).toBe(2);
    stop();
  });

  it('waits until a window has opened on an upgraded journal, which may yet be taken back', async () => {
    fakeTime();
    keepJournal(place.journal);
    const stop = startDailyBackups(place);
    await pass(HOUR + 30_000);
    expect(await listBackups(backups)).toHaveLength(0);
    trustJournal(place.journal);
    await pass(HOUR + 30_000);
    expect(await listBackups(backups)).toHaveLength(1);
    stop();
  });
});

describe('restoring', () => {
  /** `lastNotes` are saved by the page as it closes. */
  async function restoreNow(name: string, lastNotes = () => {}): Promise<void> {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    await restore(place, name, async (finish) => {
      lastNotes();
      finish();
      opened.swap();
    });
    vi.advanceTimersByTime(300);
    vi.useRealTimers();
    await backupsDone();
  }
  /** Stages a backup whole, once an earlier one has been removed. */
  async function stage(name: string, at = place): Promise<void> {
    await backupsDone();
    await stageRestore(at, name);
    markStaged(at.folders.data, name);
  }

  it('brings the journal and its screenshots back, under the services that hold it', async () => {
    setDashboardNotes(place.journal, 'before');
    attachShot(SHOT);
    addShot(FOREIGN_SHOT);
    const { name } = await backUp(place, 'manual');
    setDashboardNotes(place.journal, 'after');
    for (const shot of [SHOT, FOREIGN_SHOT]) rmSync(join(place.folders.data, 'screenshots', shot));
    attachShot(LATER_SHOT);
    addShot(OTHER_FOREIGN_SHOT);
    await restoreNow(name);
    expect(getDashboardNotes(place.journal)).toBe('before');
    expect(shots()).toEqual([SHOT, OTHER_FOREIGN_SHOT]);
    expect(existsSync(join(place.folders.data, 'restore-staging'))).toBe(false);
  });

  it('leaves the screenshots of a folder that another journal uses, which may have begun as a copy of this one', async () => {
    const { name } = await backUp(place, 'manual');
    attachShot(SHOT);
    enterFolder(join(place.folders.data, 'screenshots'), join(root, 'another data folder'));
    await restoreNow(name);
    expect(shots()).toContain(SHOT);
  });

  it.each([
    { before: 1, since: 20 },
    { before: 20, since: 2 },
  ])('keeps this PC’s own settings, and the larger number of backups: $before or $since', async ({ before, since }) => {
    const folder = join(root, 'Chosen');
    setBackupSettings(place.journal, { autoDaily: true, folder: null, keep: before });
    const first = await backUp(place, 'manual');
    setBackupSettings(place.journal, { autoDaily: false, folder, keep: since });
    setAutoImport(place.journal, { enabled: true, folder: '/lists', confirm: true, extraFolders: [] });
    const id = getJournalId(place.journal);
    cpSync(backups, folder, { recursive: true });
    await backUp(place, 'manual');
    await restoreNow(first.name);
    expect(getBackupSettings(place.journal)).toEqual({ autoDaily: false, folder, keep: 20 });
    expect(getAutoImport(place.journal).folder).toBe('/lists');
    expect(getJournalId(place.journal)).toBe(id);
    expect(getLastRestore(place.journal)?.backedUpAt).toBe(first.createdAt);
    await backUp(place, 'manual');
    expect(await listBackups(folder)).toHaveLength(4);
  });

  it('goes on following what the backup’s journal did, where this one’s import is off and no Data folder chosen', async () => {
    const lists = { folder: '/lists', confirm: true, extraFolders: [] };
    setAutoImport(place.journal, { ...lists, enabled: true });
    setExcursionSettings(place.journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: '/prices' });
    const { name } = await backUp(place, 'manual');
    setAutoImport(place.journal, { ...lists, folder: '/imported once', enabled: false });
    setExcursionSettings(place.journal, DEFAULT_EXCURSION_SETTINGS);
    await restoreNow(name);
    expect(getAutoImport(place.journal)).toMatchObject({ enabled: true, folder: '/lists' });
    expect(getExcursionSettings(place.journal).dataFolder).toBe('/prices');
  });

  it.each([
    { name: 'restored', byHand: false },
    { name: 'copied by hand', byHand: true },
  ])('another PC that starts from a backup that was $name never removes ours', async ({ byHand }) => {
    const ours = (await backUp(place, 'manual')).name;
    const data = join(root, 'other');
    mkdirSync(data);
    if (byHand) cpSync(join(backups, ours, 'kestrune.db'), join(data, 'kestrune.db'));
    const folders = { ...place.folders, data };
    const other = openJournal(folders);
    if (!byHand) {
      await stage(ours, { journal: other.journal, folders });
      other.swap();
    }
    for (let count = 0; count < 2; count += 1) await backUp({ journal: other.journal, folders }, 'manual');
    other.close();
    expect(await listBackups(backups)).toHaveLength(2);
    expect((await listBackups(backups)).map(({ name }) => name)).toContain(ours);
  });

  const definition = (journal: Journal, name: string) =>
    journal.prepare<[string], string>('SELECT sql FROM sqlite_schema WHERE name = ?').pluck().get(name) ?? '';
  const theirRules: { name: string; add: (foreign: Journal) => void }[] = [
    {
      name: 'a trigger and a view',
      add: (foreign) =>
        foreign.exec(`CREATE VIEW "a ""view" AS SELECT 1;
          CREATE TRIGGER forget AFTER UPDATE ON app_settings BEGIN DELETE FROM app_settings; END`),
    },
    {
      name: 'a trigger that is named like a part of SQLite',
      add(foreign) {
        foreign.exec('CREATE TRIGGER forget AFTER INSERT ON screenshots BEGIN DELETE FROM trades; END');
        foreign.unsafeMode().pragma('writable_schema = ON');
        foreign.exec(`UPDATE sqlite_schema SET name = 'sqlite_forget', sql = replace(sql, 'forget', 'sqlite_forget')
          WHERE name = 'forget'`);
      },
    },
    {
      name: 'a rule that replaces trades',
      add(foreign) {
        const strict = definition(foreign, 'trades').replace(/\)$/, ', UNIQUE (symbol) ON CONFLICT REPLACE)');
        foreign.pragma('foreign_keys = OFF');
        foreign.pragma('legacy_alter_table = ON');
        foreign.exec(`ALTER TABLE trades RENAME TO before; ${strict};
          INSERT INTO trades SELECT * FROM before; DROP TABLE before`);
      },
    },
  ];
  it.each(theirRules)('takes $name of someone else’s backup no further than its file', async ({ add }) => {
    attachShot(SHOT);
    const trades = definition(place.journal, 'trades');
    const { name } = await backUp(place, 'manual');
    const foreign = new BetterSqlite3(join(backups, name, 'kestrune.db'));
    add(foreign);
    setBackupSettings(foreign, { autoDaily: true, folder: join(root, 'theirs'), keep: 1 });
    foreign.close();
    await restoreNow(name);
    expect(place.journal.prepare(`SELECT name FROM sqlite_schema WHERE type IN ('view', 'trigger')`).all()).toEqual([]);
    expect(definition(place.journal, 'trades')).toBe(trades);
    expect(getBackupSettings(place.journal).folder).toBeNull();
    attachShot(LATER_SHOT);
    expect(listTrades(place.journal)).toHaveLength(2);
    expect(shots()).toEqual([SHOT, LATER_SHOT]);
  });

  it.runIf(process.platform !== 'win32')('copies the file behind a link', async () => {
    attachShot(SHOT);
    const { name } = await backUp(place, 'manual');
    const folder = join(backups, name);
    for (const file of ['kestrune.db', join('screenshots', SHOT)]) {
      const behind = join(root, `behind ${file.length}`);
      renameSync(join(folder, file), behind);
      symlinkSync(behind, join(folder, file));
    }
    rmSync(join(place.folders.data, 'screenshots', SHOT));
    await restoreNow(name);
    for (const file of ['kestrune.db', join('screenshots', SHOT)]) {
      expect(lstatSync(join(place.folders.data, file)).isFile()).toBe(true);
    }
  });

  const typeLast = () => {
    setDashboardNotes(place.journal, 'typed last');
    attachShot(LATER_SHOT);
  };

  it('keeps what is written until the last moment, in the safety copy', async () => {
    await restoreNow((await backUp(place, 'manual')).name, typeLast);
    expect(getDashboardNotes(place.journal)).toBe('');
    const safetyCopy = (await listBackups(backups)).find(({ kind }) => kind === 'before-restore');
    expect(safetyCopy?.trades).toBe(1);
    await restoreNow(safetyCopy?.name ?? '');
    expect(getDashboardNotes(place.journal)).toBe('typed last');
    expect(shots()).toEqual([LATER_SHOT]);
  });

  it.each([
    { name: 'lacks', before: async () => {} },
    { name: 'has only as it was once', before: () => backUp(place, 'before-change') },
  ])('leaves a screenshot that the safety copy $name, since its drive was away meanwhile', async ({ before }) => {
    const { name } = await backUp(place, 'manual');
    for (const shot of [SHOT, LATER_SHOT]) attachShot(shot);
    await before();
    const [picture, away] = [join(place.folders.data, 'screenshots', SHOT), join(root, SHOT)];
    writeFileSync(picture, 'drawn on');
    renameSync(picture, away);
    await restoreNow(name, () => renameSync(away, picture));
    expect(shots()).toEqual([SHOT]);
  });

  it.each([
    { name: 'brings back two', isHeld: false, missing: 1 },
    { name: 'leaves only the one that can’t be replaced either', isHeld: true, missing: 2 },
  ])('goes on without screenshots that can’t be read, on either side, and $name', async ({ isHeld, missing }) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const other = 'session_20241107_shot_1_ks0b7e11af.png';
    for (const name of [SHOT, LATER_SHOT, other]) attachShot(name);
    const { name } = await backUp(place, 'manual');
    const folder = join(place.folders.data, 'screenshots');
    rmSync(join(folder, SHOT));
    makeUnreadable(join(backups, name, 'screenshots', SHOT));
    for (const name of [LATER_SHOT, other]) makeUnreadable(join(folder, name));
    vi.mocked(rename).mockImplementation(async (from, to) => {
      if (isHeld && to === join(folder, LATER_SHOT)) throw new Error('refused');
      renameSync(from, to);
    });
    await restoreNow(name, () => {
      attachShot(LAST_SHOT);
      makeUnreadable(join(folder, LAST_SHOT));
    });
    expect(shots()).toEqual([LATER_SHOT, other, LAST_SHOT]);
    expect(getLastRestore(place.journal)?.missingScreenshots).toBe(missing);
    const safetyCopy = (await listBackups(backups)).find(({ kind }) => kind === 'before-restore');
    expect(safetyCopy?.missingScreenshots).toBe(2);
  });

  it('leaves the journal when the safety copy is out of reach at the last moment, and says so', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    await restoreNow((await backUp(place, 'manual')).name, () => {
      typeLast();
      rmSync(backups, { recursive: true });
    });
    expect(getDashboardNotes(place.journal)).toBe('typed last');
    expect(shots()).toEqual([LATER_SHOT]);
    expect(backupProblem()).toContain('wasn’t restored');
  });

  it('a safety copy can itself be restored, though only one is kept', async () => {
    setDashboardNotes(place.journal, 'before');
    const { name } = await backUp(place, 'before-change');
    setDashboardNotes(place.journal, 'after');
    await restoreNow(name);
    expect(getDashboardNotes(place.journal)).toBe('before');
    expect((await listBackups(backups)).map(({ kind }) => kind)).toContain('before-restore');
  });

  it.each([
    { name: 'another backup ends', change: () => {} },
    {
      name: 'another backup folder is chosen',
      change: () => setBackupSettings(place.journal, { autoDaily: true, folder: join(root, 'Chosen'), keep: 1 }),
    },
  ])('finds the chosen backup though $name before it', async ({ change }) => {
    setDashboardNotes(place.journal, 'before');
    const { name } = await backUp(place, 'manual');
    setDashboardNotes(place.journal, 'after');
    void inBackupTurn(() => backUp(place, 'daily'));
    const restored = restoreNow(name);
    change();
    await restored;
    expect(getDashboardNotes(place.journal)).toBe('before');
  });

  it.each([
    { code: 'ENOSPC', message: 'The drive that holds your journal or its screenshots is full.' },
    { code: 'EPERM', message: 'Kestrune can’t write to the screenshots folder.' },
  ])('leaves no picture where some can’t be written, and says where: $code', async ({ code, message }) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    for (const name of [SHOT, LATER_SHOT]) attachShot(name);
    const { name } = await backUp(place, 'manual');
    const folder = join(place.folders.data, 'screenshots');
    rmSync(folder, { recursive: true });
    vi.mocked(cp).mockImplementation(async (picture, copy) => {
      if (String(copy).startsWith(join(folder, LATER_SHOT))) throw Object.assign(new Error(), { code });
      cpSync(String(picture), String(copy));
    });
    await expect(restoreNow(name)).rejects.toThrow(message);
    vi.mocked(cp).mockReset();
    expect(shots()).toEqual([]);
  });

  it.each([
    { name: 'under that name', now: SHOT },
    { name: 'under a newer name', now: SHOT.replace('shot', 'entry') },
  ])('leaves a screenshot that the restored journal names, though the backup lacks it, $name', async ({ now }) => {
    attachShot(SHOT);
    const { name } = await backUp(place, 'manual');
    rmSync(join(backups, name, 'screenshots'), { recursive: true });
    attachShot(LATER_SHOT);
    const folder = join(place.folders.data, 'screenshots');
    renameSync(join(folder, SHOT), join(folder, now));
    await restoreNow(name);
    expect(shots()).toEqual([now]);
  });

  it.each([
    { name: 'is empty', spoil: (path: string) => writeFileSync(path, '') },
    { name: 'can’t be read', spoil: makeUnreadable },
  ])('replaces a screenshot that $name by a copy from before it was renamed', async ({ spoil }) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const old = '0b7e11aa-0b7e-4b7e-8b7e-0b7e11aa11af.png';
    attachShot(old);
    await backUp(place, 'manual');
    await renameLegacyScreenshots(place.journal);
    const renamed = shots();
    const picture = join(place.folders.data, 'screenshots', ...renamed);
    spoil(picture);
    // This one takes the copy from the other.
    const { name } = await backUp(place, 'manual');
    await restoreNow(name);
    expect(shots()).toEqual(renamed);
    expect(readFileSync(picture, 'utf8')).toBe(old);
    expect(getLastRestore(place.journal)?.missingScreenshots).toBe(0);
  });

  it('writes no screenshot again that is there, but one that was cut off', async () => {
    const path = (name: string) => join(place.folders.data, 'screenshots', name);
    attachShot(SHOT);
    attachShot(LATER_SHOT);
    const { name } = await backUp(place, 'manual');
    writeFileSync(path(LATER_SHOT), LATER_SHOT.slice(9));
    const { ctimeMs } = statSync(path(SHOT));
    await restoreNow(name);
    expect(statSync(path(SHOT)).ctimeMs).toBe(ctimeMs);
    expect(readFileSync(path(LATER_SHOT), 'utf8')).toBe(LATER_SHOT);
  });

  const purges: Promise<void>[] = [];
  /** The record goes at once, the file a little later. */
  function purgeShot(name: string): void {
    const { journal, folders } = place;
    journal.prepare('DELETE FROM screenshots WHERE file_name = ?').run(name);
    vi.mocked(rm).mockImplementationOnce(async (path) => {
      const end = Date.now() + 500;
      while (Date.now() < end) await new Promise(setImmediate);
      rmSync(String(path), { force: true });
    });
    purges.push(deleteScreenshotFiles(join(folders.data, 'screenshots'), [name]));
  }

  it.each([
    { name: 'as the restore begins', early: purgeShot, late: () => {} },
    { name: 'in the last moment', early: () => {}, late: purgeShot },
  ])('brings back a screenshot that was removed for good $name', async ({ early, late }) => {
    attachShot(SHOT);
    const { name } = await backUp(place, 'manual');
    attachShot(LATER_SHOT);
    early(SHOT);
    await restoreNow(name, () => {
      late(SHOT);
      late(LATER_SHOT);
    });
    await Promise.all(purges);
    expect(shots()).toEqual([SHOT]);
  });

  it('refuses before anything is done while the screenshots folder is out of reach', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { name } = await backUp(place, 'manual');
    writeFileSync(join(root, 'drive'), '');
    saveMediaFolder(join(root, 'drive', 'Kestrune screenshots'));
    await expect(restoreNow(name)).rejects.toThrow('The screenshots folder can’t be found.');
    expect(await listBackups(backups)).toHaveLength(1);
  });

  it.each([
    { name: 'backup', gone: (folder: string) => folder, message: 'That backup no longer exists.' },
    { name: 'drive', gone: () => backups, message: 'ENOENT' },
  ])('restores nothing of a $name that disappears meanwhile', async ({ gone, message }) => {
    attachShot(SHOT);
    const { name } = await backUp(place, 'manual');
    vi.mocked(copyFile).mockImplementationOnce(async (from, to) => {
      cpSync(String(from), String(to));
      rmSync(gone(join(backups, name)), { recursive: true });
    });
    await expect(stageRestore(place, name)).rejects.toThrow(message);
    expect(existsSync(join(place.folders.data, 'restore-staging'))).toBe(false);
  });

  it('waits for a virus scanner that holds the copy of a backup, and never calls that one damaged', async () => {
    const { name } = await backUp(place, 'manual');
    const [backup] = await readBackups(backups);
    let letGo = () => {};
    const hold = () =>
      vi.mocked(copyFile).mockImplementationOnce(async (from, to) => {
        // The database can't open a folder, either.
        mkdirSync(String(to));
        letGo = () => {
          rmSync(String(to), { recursive: true });
          cpSync(String(from), String(to));
        };
      });

    hold();
    let now = Date.now();
    vi.spyOn(Date, 'now').mockImplementation(() => {
      now += 60_000;
      return now;
    });
    await expect(stageRestore(place, name)).rejects.toThrow('Close programs that may use it');
    expect(backup && isKnownDamaged(backup)).toBe(false);
    vi.mocked(Date.now).mockRestore();

    hold();
    const staged = stageRestore(place, name);
    await expect.poll(() => existsSync(join(place.folders.data, 'restore-staging', 'kestrune.db'))).toBe(true);
    setTimeout(() => letGo(), 200);
    await staged;
  });

  it('lets the journal be written that comes from a write-protected backup', async () => {
    const { name } = await backUp(place, 'manual');
    chmodSync(join(backups, name, 'kestrune.db'), 0o444);
    await stageRestore(place, name);
    expect(statSync(join(place.folders.data, 'restore-staging', 'kestrune.db')).mode & 0o200).toBe(0o200);
  });

  it('refuses what is gone, newer or damaged, and stages nothing', async () => {
    const { name } = await backUp(place, 'manual');
    const folder = join(backups, name);
    const manifest = join(folder, 'backup.json');
    await expect(stageRestore(place, 'gone')).rejects.toThrow('That backup no longer exists.');

    const text = readFileSync(manifest, 'utf8');
    writeFileSync(manifest, text.replace(/"schemaVersion": \d+/, '"schemaVersion": 9999'));
    await expect(stageRestore(place, name)).rejects.toThrow('newer version of Kestrune');
    writeFileSync(manifest, text);
    // What a newer program has used, an older one backs up under its own number.
    new BetterSqlite3(join(folder, 'kestrune.db')).exec('PRAGMA user_version = 9999').close();
    await expect(stageRestore(place, name)).rejects.toThrow('newer version of Kestrune');

    const damages: ((file: string) => void)[] = [
      (file) => writeFileSync(file, 'not a database'),
      (file) => writeFileSync(file, ''),
      // Sound to look at, but an upgrade step fails on it.
      (file) => new BetterSqlite3(file).exec('PRAGMA user_version = 1').close(),
    ];
    writeFileSync(manifest, text.replace(/"schemaVersion": \d+/, '"schemaVersion": 1'));
    for (const damage of damages) {
      damage(join(folder, 'kestrune.db'));
      await expect(stageRestore(place, name)).rejects.toThrow(BackupError);
    }
    expect(existsSync(join(place.folders.data, 'restore-staging'))).toBe(false);
  });

  it('a restore that was cut off is applied at the next start, an incomplete or overtaken one is dropped', async () => {
    setDashboardNotes(place.journal, 'before');
    const { name } = await backUp(place, 'manual');
    const marker = join(place.folders.data, 'restore-staging', 'ready');
    const notesAfterStart = async (change: () => void) => {
      await stage(name);
      setDashboardNotes(opened.journal, 'written since');
      change();
      opened.close();
      opened = openJournal(place.folders);
      return getDashboardNotes(opened.journal);
    };
    expect(await notesAfterStart(() => expect(readFileSync(marker, 'utf8')).toBe(name))).toBe('before');
    expect(await notesAfterStart(() => rmSync(marker))).toBe('written since');
    expect(await notesAfterStart(() => utimesSync(marker, 0, 0))).toBe('written since');
  });

  it('a restore that fails at the last moment leaves the journal, says so, and is not tried again', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { name } = await backUp(place, 'manual');
    setDashboardNotes(place.journal, 'written since');
    await stage(name);
    writeFileSync(join(place.folders.data, 'restore-staging', 'kestrune.db'), 'broken meanwhile');
    opened.swap();
    expect(getDashboardNotes(place.journal)).toBe('written since');
    expect(backupProblem()).toContain('wasn’t restored');
    await backupsDone();
    expect(existsSync(join(place.folders.data, 'restore-staging'))).toBe(false);
  });

  it('a restore that fails after its answer is in the log', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const { name } = await backUp(place, 'manual');
    const failure = new Error('The window is gone');
    await restoreNow(name, () => {
      throw failure;
    });
    expect(log.mock.calls.flat()).toContain(failure);
  });

  it('a restore that fails after a kill leaves what was written last', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { name } = await backUp(place, 'manual');
    setDashboardNotes(place.journal, 'written last');
    await stage(name);
    // The files as they are while the program still runs.
    const data = join(root, 'killed');
    cpSync(place.folders.data, data, { recursive: true, preserveTimestamps: true });
    vi.mocked(renameSync).mockImplementationOnce(() => {
      throw new Error('held');
    });
    const next = openJournal({ ...place.folders, data });
    expect(getDashboardNotes(next.journal)).toBe('written last');
    next.close();
  });

  it('is carried out however long the moment before took', async () => {
    const { name } = await backUp(place, 'manual');
    await stage(name);
    utimesSync(join(place.folders.data, 'restore-staging', 'ready'), 0, 0);
    setDashboardNotes(place.journal, 'written since');
    opened.swap();
    expect(getDashboardNotes(place.journal)).toBe('');
  });

  it('replaces a damaged journal, and keeps what is left of it', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const trades = Array.from({ length: 200 }, (_, count) => importedTrade({ account: `Sim${count}` }));
    saveTrades(place.journal, trades, 'trades.txt');
    const { name } = await backUp(place, 'manual');
    opened.close();
    const database = join(place.folders.data, 'kestrune.db');
    const bytes = readFileSync(database);
    // All but the first pages, which hold the tables' outlines.
    writeFileSync(database, bytes.fill(7, (bytes.length * 3) / 4));
    opened = openJournal(place.folders);
    place = { ...place, journal: opened.journal };
    expect(() => listTrades(place.journal)).toThrow('malformed');

    await restoreNow(name);
    expect(listTrades(place.journal)).toHaveLength(200);
    const safetyCopy = (await listBackups(backups)).find(({ kind }) => kind === 'before-restore');
    expect(bytes.equals(readFileSync(join(backups, safetyCopy?.name ?? '', 'kestrune.db')))).toBe(true);
  });

  it('leads a journal whose settings can’t be read to its backups', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    setDashboardNotes(place.journal, 'before');
    const { name } = await backUp(place, 'manual');
    renameSync(backups, join(root, 'Moved'));
    place.journal.exec('ALTER TABLE app_settings RENAME COLUMN value TO lost');
    changeBackupSettings(place, { autoDaily: true, folder: join(root, 'Moved'), keep: 1 });
    expect((await listBackups(backupRoot(place))).map((backup) => backup.name)).toEqual([name]);
    await restoreNow(name);
    expect(getDashboardNotes(place.journal)).toBe('before');
  });

  it('a clean-up that was cut off never replaces what was written since the restore', async () => {
    const { name } = await backUp(place, 'manual');
    await stage(name);
    opened.swap();
    await backupsDone();
    setDashboardNotes(place.journal, 'written since');
    // What is left when the program ends right after the database was put in place.
    mkdirSync(join(place.folders.data, 'restore-staging'));
    writeFileSync(join(place.folders.data, 'restore-staging', 'ready'), name);
    opened.close();
    opened = openJournal(place.folders);
    expect(getDashboardNotes(opened.journal)).toBe('written since');
  });
});
