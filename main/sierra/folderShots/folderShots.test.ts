/*
 * Tries the name parser by itself, then whole imports with a test journal and real files in a
 * temporary folder. An import test saves trades, writes files whose names point at them, and reads
 * captions or counts back from the journal. Folder and journal are made anew before each test, so
 * nothing carries over.
 */
import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import type { Journal } from '../../store/database';
import { deleteScreenshot, listScreenshots } from '../../store/screenshots';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { parseFolderShotName } from './folderShot';
import { importFolderShots, previewFolderShots } from './folderShots';

describe('the name of an automatic screenshot', () => {
  const entryTime = '2024-11-05T09:30:12';
  // The second name shows that case doesn't matter and that an account may contain underscores: it
  // ends where the date begins.
  it.each([
    {
      fileName: 'ESZ24.CME_acct-Sim1_20241105_093012_fill2_screen1.png',
      parsed: { root: 'ES', account: 'Sim1', entryTime, event: 'fill', fill: 2, screen: 1 },
    },
    {
      fileName: 'm2kh5.cme_acct-My_own_20241105_093012_ENTRY_screen12.JPEG',
      parsed: { root: 'M2K', account: 'My_own', entryTime, event: 'entry', screen: 12 },
    },
    {
      fileName: '6EZ4.CME_20241105_093012_exit_screen1.jpg',
      parsed: { root: '6E', entryTime, event: 'exit', screen: 1 },
    },
  ])('$fileName', ({ fileName, parsed }) => {
    expect(parseFolderShotName(fileName)).toEqual({ fileName, ...parsed });
  });

  // In turn: a fill without its number, another image type, a letter that is no month code, and no
  // exchange after the contract.
  it.each([
    'ESZ24.CME_20241105_093012_fill_screen1.png',
    'ESZ24.CME_20241105_093012_entry_screen1.gif',
    'ESA24.CME_20241105_093012_entry_screen1.png',
    'ESZ24_20241105_093012_entry_screen1.png',
  ])('is not %s', (fileName) => expect(parseFolderShotName(fileName)).toBeUndefined());
});

describe('a folder of automatic screenshots', () => {
  let folder: string;
  let auto: string;
  let journal: Journal;
  beforeEach(() => {
    folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
    auto = join(folder, 'auto');
    mkdirSync(auto);
    loadMediaFolder(folder);
    journal = openTestJournal();
  });
  afterEach(() => rmSync(folder, { recursive: true }));

  const save = (account: string, symbol: string, clock: string) =>
    saveTestTrade(journal, { account, symbol, contract: `${symbol}Z24`, entryTime: `2024-11-05T${clock}` });
  // Each file holds its own name as text, so files of different names differ in content too.
  const put = (...names: string[]) => {
    for (const name of names) writeFileSync(join(auto, name), name);
  };
  const captions = (tradeId: number) => listScreenshots(journal, { tradeId }).map((shot) => shot.caption);

  it('gives nothing to the trades of a journal that was restored meanwhile', async () => {
    save('Sim1', 'ES', '09:30:12');
    put('ESZ24.CME_acct-Sim1_20241105_093012_entry_screen1.png');
    const other = openTestJournal();
    let current = journal;
    // The object stays the same while the database behind it changes. Methods are bound to the
    // current database, as they would otherwise run with the proxy as their "this".
    const replaceable = new Proxy(journal, {
      get(_, name) {
        const member: unknown = Reflect.get(current, name);
        return typeof member === 'function' ? member.bind(current) : member;
      },
    });
    const id = saveTestTrade(other);
    // Not awaited yet: the plan is already made from the first journal, and the call rests at its
    // first look at the file. The swap below comes before any picture is attached.
    const imported = importFolderShots(replaceable, auto);
    current = other;
    expect(await imported).toEqual({ added: 0, trades: 0 });
    expect(listScreenshots(other, { tradeId: id })).toEqual([]);
  });

  // A picture of ES also goes to the MES trade, since both count as one market. The name's second
  // 12 takes in entries at 12.0, 12.5 and even 13, but not 11.
  it('goes to the trades of its market, account and second', async () => {
    const [es, mes, next] = [
      save('Sim1', 'ES', '09:30:12.5'),
      save('Sim1', 'MES', '09:30:12.0'),
      save('A', 'ES', '09:30:13'),
    ];
    // Each misses on one point: market, account, second, and the last one, which would fit, by
    // being deleted.
    const others = [
      save('Sim1', 'NQ', '09:30:12'),
      save('Sim2', 'ES', '09:30:12'),
      save('Sim1', 'ES', '09:30:11'),
      save('Sim1', 'ES', '09:30:12.1'),
    ];
    deleteTrades(journal, others.slice(3));
    put('ESZ24.CME_acct-Sim1_20241105_093012_entry_screen2.png', 'ESZ24.CME_acct-A_20241105_093012_exit_screen1.JPG');
    expect(await importFolderShots(journal, auto)).toEqual({ added: 3, trades: 3 });
    expect([es, mes, next].map(captions)).toEqual([['Entry · Screen 2'], ['Entry · Screen 2'], ['Exit · Screen 1']]);
    expect(others.flatMap(captions)).toEqual([]);
  });

  it('comes in the order of the moments, and only once', async () => {
    const tradeId = save('Sim1', 'ES', '09:30:12');
    const shot = (moment: string) => `ESZ24.CME_20241105_093012_${moment}.png`;
    put(
      shot('exit_screen1'),
      shot('fill10_screen1'),
      shot('fill2_screen2'),
      shot('fill2_screen1'),
      shot('entry_screen1'),
    );
    put('chart.png', 'chart.gif', 'NQZ24.CME_20241105_093012_exit_screen1.png');
    const taken = new Date('2024-11-05T15:31:00Z');
    utimesSync(join(auto, shot('entry_screen1')), taken, taken);
    // Seven files are the five shots, chart.png and the NQ picture; chart.gif isn't counted.
    // chart.png is the unreadable one, and NQ has no trade.
    const counts = { folder: auto, files: 7, unreadable: 1, noTrade: 1 };
    expect(previewFolderShots(journal, auto)).toEqual({ ...counts, already: 0, toImport: 5, copies: 5, trades: 1 });

    // Asked twice, as by a double click.
    const answers = await Promise.all([importFolderShots(journal, auto), importFolderShots(journal, auto)]);
    // Both calls plan all five before either attaches one. The check just before each copy keeps
    // the sum at five, however the calls share them.
    expect(answers.map(({ added }) => added).reduce((sum, added) => sum + added)).toBe(5);

    const shots = listScreenshots(journal, { tradeId });
    // The time comes from the file's modification time, not from its name.
    expect(shots[0]).toMatchObject({ capturedAt: taken.toISOString() });
    expect(shots.map(({ fileName }) => fileName.replace(/^.*_\d{6}_|_ks.*/g, ''))).toEqual([
      'entry_1',
      'fill2_1',
      'fill2_2',
      'fill10_1',
      'exit_1',
    ]);
    // A deleted screenshot still counts as received, so all five stay "already" and the import
    // doesn't bring it back.
    deleteScreenshot(journal, shots[0]?.id ?? 0);
    expect(previewFolderShots(journal, auto)).toEqual({ ...counts, already: 5, toImport: 0, copies: 0, trades: 0 });
  });
});
