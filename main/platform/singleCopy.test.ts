import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { takeSingleCopy } from './singleCopy';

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

it.runIf(process.platform !== 'win32')('passes over what a killed copy has left', async () => {
  writeFileSync(join(folder, 'running.sock'), '');
  const copy = await takeSingleCopy(folder, nothing);
  expect(copy).not.toBeNull();
  copy?.release();
});
