/*
 * Checks what the Windows tools hand to other programs, and how they read the answers, without
 * starting any. Each tool takes the function that starts or runs a program as a parameter, so the
 * tests pass one that records its arguments or answers with fixed output. Only the command of the
 * pinned window also depends on the process itself, whose properties are replaced for that test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { RunTool } from '../runTool';
import { isMonthFirstWindows } from './regionalFormat';
import { claimTaskBarButtonWindows } from './taskBarButton';
import { windowsShell } from './windowsShell';
import { displayPixelsWindows, identifyDisplaysWindows, keepOnTopWindows } from './windowsWindow';

// The replaced properties of `process` would otherwise stay so for the tests that follow.
afterEach(() => void vi.restoreAllMocks());

it('opens links, files and folders by the programs that Windows has for them', async () => {
  const started: unknown[][] = [];
  // Keeps the arguments just as they were passed, so the extra `true` that goes with the quoted
  // path is compared, too.
  const shell = windowsShell(async (...asked) => void started.push(asked));
  await shell.openLink('https://example.com/?a=1&b=2');
  await shell.openFolder('C:\\Kestrune Backups');
  await shell.showInFolder('C:\\My files\\May, June.pdf');
  expect(started).toEqual([
    ['rundll32.exe', ['url.dll,FileProtocolHandler', 'https://example.com/?a=1&b=2']],
    ['explorer.exe', ['C:\\Kestrune Backups']],
    ['explorer.exe', ['/select,"C:\\My files\\May, June.pdf"'], true],
  ]);
});

it('tells PowerShell which window and which displays are meant', async () => {
  const values: Record<string, string>[] = [];
  // Gives the same answer to every call; its two lines matter only to the last one, which reads a
  // rectangle from each.
  const run: RunTool = async (_program, _args, given = {}) => {
    values.push(given);
    return { code: 0, output: '-2560 0 2560 1440\r\n0 0 3840 2160\r\n', errors: '' };
  };
  await keepOnTopWindows(42, true, run);
  await keepOnTopWindows(42, false, run);
  // The numbers are passed on in the order given, not sorted.
  await identifyDisplaysWindows([2, 1], run);
  expect(values).toEqual([
    { KESTRUNE_WINDOW: '42', KESTRUNE_ON_TOP: 'yes' },
    { KESTRUNE_WINDOW: '42', KESTRUNE_ON_TOP: '' },
    { KESTRUNE_NUMBERS: '2 1' },
  ]);
  expect(await displayPixelsWindows(run)).toEqual([
    { x: -2560, y: 0, width: 2560, height: 1440 },
    { x: 0, y: 0, width: 3840, height: 2160 },
  ]);
});

it('has the pinned window start the program, whose folder may hold blanks', async () => {
  vi.spyOn(process, 'execPath', 'get').mockReturnValue('C:\\Jörg Müller\\Kestrune.exe');
  vi.spyOn(process, 'execArgv', 'get').mockReturnValue(['--use-system-ca']);
  // The message to tell is left out of the expected command: a pinned window would otherwise
  // repeat it at each start.
  vi.spyOn(process, 'argv', 'get').mockReturnValue(['', 'C:\\Jörg Müller\\index.js', '--tell', 'The drive is full.']);
  let command: string | undefined;
  await claimTaskBarButtonWindows(42, async (_program, _args, given) => {
    command = given?.KESTRUNE_COMMAND;
    return { code: 0, output: '', errors: '' };
  });
  expect(command).toBe('"C:\\Jörg Müller\\Kestrune.exe" "--use-system-ca" "C:\\Jörg Müller\\index.js"');
});

// In "ddd MM/dd/yy" the pattern skips the day's name and the blank, then meets M. In "dddd, d.
// MMMM yyyy" it meets the d of the day first, and "dd" alone is too short for a name.
it.each([
  ['M/d/yyyy', true],
  ['ddd MM/dd/yy', true],
  ['dd/MM/yyyy', false],
  ['dddd, d. MMMM yyyy', false],
  ['yyyy-MM-dd', false],
])('knows whether the short date %s begins with the month', async (format, isMonthFirst) => {
  const output = `\r\nHKEY_CURRENT_USER\\Control Panel\\International\r\n    sShortDate    REG_SZ    ${format}\r\n\r\n`;
  expect(await isMonthFirstWindows(async () => ({ code: 0, output, errors: '' }))).toBe(isMonthFirst);
});
