/*
 * Gives the wrapper one spy for all four shell calls, so a single list shows whatever reached the
 * system.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished, vi } from 'vitest';
import { foldersOnly } from './foldersOnly';

it('opens folders, and neither starts a program in the place of one nor looks for one by its name', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-folders-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const program = join(folder, 'program.exe');
  writeFileSync(program, '');
  const open = vi.fn(async () => {});
  const shell = foldersOnly({ openLink: open, openFile: open, openFolder: open, showInFolder: open });
  // The first path exists but is a file; the second is a bare name, which is resolved against the
  // working directory and not searched for among programs.
  for (const path of [program, 'calc.exe']) await expect(shell.openFolder(path)).rejects.toThrow();
  await shell.openFolder(folder);
  expect(open.mock.calls).toEqual([[folder]]);
});
