/*
 * Checks how the file dialogs of both systems call their tools and turn the printed output into
 * paths, without opening a dialog. Each test passes in a runner that notes its calls and gives a
 * fixed result. The last test puts insistentDialogs around the Linux dialogs.
 */
import { describe, expect, it } from 'vitest';
import type { SystemDialogs } from './host';
import { insistentDialogs } from './insistentDialogs';
import { linuxDialogs } from './linux/linuxDialogs';
import type { RunTool, ToolResult } from './runTool';
import { windowsDialogs } from './windows/windowsDialogs';

type Asked = { program: string; args: readonly string[]; values: Record<string, string> };

/**
 * The result given is laid over a successful run that prints nothing, so a test names only what
 * differs. The list is the same array that run adds to, and can be read after the calls.
 */
function answering(result: Partial<ToolResult>): { run: RunTool; asked: Asked[] } {
  const asked: Asked[] = [];
  return {
    asked,
    async run(program, args, values = {}) {
      asked.push({ program, args, values });
      return { code: 0, output: '', errors: '', ...result };
    },
  };
}

/**
 * The title holds quotes, a semicolon and a command substitution, which would do harm if they were
 * ever read as script.
 */
const SAVE = {
  title: 'Export "trades"; $(rm)',
  defaultPath: 'C:\\Users\\Jo\\Downloads\\trades.csv',
  filters: [{ name: 'CSV (Excel)', extensions: ['csv'] }],
};

describe('file dialogs on Windows', () => {
  it('hand titles and paths over as values, never inside the script', async () => {
    // The byte order mark in front and the line break at the end must not become part of the path,
    // and the umlaut must survive.
    const { run, asked } = answering({ output: '\uFEFFC:\\Users\\Jo\\Täglich\\trades.csv\r\n' });
    const path = await windowsDialogs(() => 42, run).savePath(SAVE);
    expect(path).toBe('C:\\Users\\Jo\\Täglich\\trades.csv');
    expect(asked[0]).toMatchObject({
      program: 'powershell.exe',
      values: {
        KESTRUNE_OWNER: '42',
        KESTRUNE_TITLE: SAVE.title,
        KESTRUNE_FOLDER: 'C:\\Users\\Jo\\Downloads',
        KESTRUNE_NAME: 'trades.csv',
        KESTRUNE_FILTER: 'CSV (Excel)|*.csv',
        KESTRUNE_EXTENSION: 'csv',
      },
    });
    // Both the title and the file name contain this word, so either one slipping into the
    // arguments is noticed.
    expect(asked[0]?.args.join(' ')).not.toContain('trades');
  });

  it('fail when the dialog could not be shown', async () => {
    const { run } = answering({ code: 1, errors: 'Cannot invoke method.\r\n' });
    const folder = windowsDialogs(() => null, run).openFolder({ title: 'Folder' });
    await expect(folder).rejects.toThrow('ended with 1: Cannot invoke method.');
  });
});

describe('file dialogs on Linux', () => {
  it('ask for several files of a kind', async () => {
    const { run, asked } = answering({ output: '/a/one.txt\n/a/two.txt\n' });
    const dialogs = linuxDialogs((show) => show(), run);
    const filters = [{ name: 'Trades list', extensions: ['txt'] }];
    expect(await dialogs.openFiles({ title: 'Import', filters, multiple: true })).toEqual(['/a/one.txt', '/a/two.txt']);
    expect(asked[0]?.args).toEqual(
      expect.arrayContaining(['--title=Import', '--multiple', '--file-filter=Trades list | *.txt *.TXT']),
    );
  });
});

// A closed dialog shows itself differently: exit code 0 without output on Windows, exit code 1 on
// Linux. Both must give an empty list for files and null for a single path.
describe.each<[string, (run: RunTool) => SystemDialogs, Partial<ToolResult>]>([
  ['Windows', (run) => windowsDialogs(() => null, run), { output: '' }],
  ['Linux', (run) => linuxDialogs((show) => show(), run), { code: 1 }],
])('a closed dialog on %s', (_system, dialogsWith, result) => {
  it('answers nothing', async () => {
    const dialogs = dialogsWith(answering(result).run);
    expect(await dialogs.openFiles({ title: 'Import' })).toEqual([]);
    expect(await dialogs.openFolder({ title: 'Folder' })).toBeNull();
    expect(await dialogs.savePath(SAVE)).toBeNull();
  });
});

it('opens one dialog for two presses, and the next one after an answer', async () => {
  const { run, asked } = answering({ output: '/a\n' });
  const dialogs = insistentDialogs(
    linuxDialogs((show) => show(), run),
    async () => [],
    () => {},
  );
  // Both presses come before either is awaited, so the second meets an open dialog and gets null.
  // Three calls thus run the tool twice.
  const presses = [1, 2].map(() => dialogs.openFolder({ title: 'Folder' }));
  expect(await Promise.all(presses)).toEqual(['/a', null]);
  expect(await dialogs.openFolder({ title: 'Folder' })).toBe('/a');
  expect(asked).toHaveLength(2);
});
