import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { open, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { discardFiles, moveFile, settleFiles } from './fileSteps';

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  return { ...fs, open: vi.fn(fs.open), rm: vi.fn(fs.rm) };
});

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-steps-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

it('waits for what is in the way to go, but not for ever', () => {
  const [from, to] = [join(folder, 'from'), join(folder, 'to')];
  for (const one of [from, to]) mkdirSync(one);
  writeFileSync(join(to, 'held'), '');
  expect(() => moveFile(from, to, 60)).toThrow(/ENOTEMPTY|EPERM/);

  // Another process, since waiting blocks this one.
  const remove = "setTimeout(() => require('node:fs').rmSync(process.argv[1], { recursive: true }), 100)";
  const other = spawn(process.execPath, ['-e', remove, to]);
  moveFile(from, to, 10_000);
  expect(readdirSync(folder)).toEqual(['to']);
  other.kill();
});

it('deletes a held file once it is free, and leaves one that stays held', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [held, free] = [join(folder, 'held'), join(folder, 'free')];
  for (const path of [held, free]) writeFileSync(path, '');
  const busy = Object.assign(new Error('busy'), { code: 'EBUSY' });

  vi.mocked(rm).mockRejectedValueOnce(busy);
  await discardFiles([held, free], 0);
  expect(readdirSync(folder)).toEqual(['held']);
  expect(report).toHaveBeenCalledOnce();

  vi.mocked(rm).mockRejectedValueOnce(busy);
  await discardFiles([held, free]);
  expect(existsSync(held)).toBe(false);
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});

it.each([
  { name: 'a read-only file', code: 'EPERM', isFine: true },
  { name: 'a drive that can’t be asked', code: 'ENOTSUP', isFine: true },
  { name: 'a drive that fails', code: 'EIO', isFine: false },
])('takes copies for written, with $name: $isFine', async ({ code, isFine }) => {
  const [first, second] = [join(folder, 'first'), join(folder, 'second')];
  for (const path of [first, second]) writeFileSync(path, '');
  await settleFiles([first, second]);
  vi.mocked(open).mockRejectedValueOnce(Object.assign(new Error(code), { code }));
  const settled = settleFiles([first, second]);
  await (isFine ? settled : expect(settled).rejects.toThrow(code));
});
