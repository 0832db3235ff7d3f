import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { meetingPoint, takeSingleCopy } from './singleCopy';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-copy-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

const nothing = async () => {};

it('the second copy shows the first one; after its end another may start', async () => {
  const show = vi.fn(nothing);
  const first = await takeSingleCopy(folder, show);
  expect(await takeSingleCopy(folder, nothing)).toBeNull();
  expect(show).toHaveBeenCalledTimes(1);
  first?.release();
  const next = await takeSingleCopy(folder, nothing);
  expect(next).not.toBeNull();
  next?.release();
});

it.runIf(process.platform !== 'win32')('of two that start at once after a crash, one wins', async () => {
  // What a killed copy leaves behind.
  writeFileSync(join(folder, 'running.sock'), '');
  const copies = await Promise.all([takeSingleCopy(folder, nothing), takeSingleCopy(folder, nothing)]);
  expect(copies.filter((copy) => copy !== null)).toHaveLength(1);
  for (const copy of copies) copy?.release();
});

it('on Windows one folder has one meeting point, however its name is written', () => {
  expect(meetingPoint('d:\\journal', 'win32')).toBe(meetingPoint('D:\\Journal', 'win32'));
});
