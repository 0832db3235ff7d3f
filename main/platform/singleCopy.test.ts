/*
 * Checks that one copy at a time holds a data folder, using real locks and sockets in a temporary
 * folder made for each test. The copies all live in this process, so a test must release what it
 * took before the folder is removed.
 */
import { mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { endRunningCopy, meetingPoint, takeSingleCopy } from './singleCopy';
import { EXIT_CODES } from './startError';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-copy-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

const nothing = async () => {};
const requests = { show: nothing, end: nothing };

it('the second copy shows the first one; after its end another may start', async () => {
  const show = vi.fn(nothing);
  const first = await takeSingleCopy(folder, { ...requests, show });
  // The null comes only after the first copy's show has resolved and its answer has arrived.
  expect(await takeSingleCopy(folder, requests)).toBeNull();
  expect(show).toHaveBeenCalledTimes(1);
  first?.release();
  const next = await takeSingleCopy(folder, requests);
  expect(next).not.toBeNull();
  next?.release();
});

it('gives up on a copy that hangs, whether it is to show itself or to end', async () => {
  const hangs = () => new Promise(() => {});
  const first = await takeSingleCopy(folder, { show: hangs, end: hangs });
  vi.useFakeTimers();
  try {
    // The expectation is attached before the clock moves, so the rejection finds a handler. Both
    // calls give up after 15 seconds, and the second copy then pauses 50 ms more before it throws;
    // 16 seconds cover both.
    const second = expect(takeSingleCopy(folder, requests)).rejects.toMatchObject({
      message: expect.stringContaining("its window doesn't answer"),
      exitCode: EXIT_CODES.journalHeld,
    });
    const ended = endRunningCopy(folder);
    await vi.advanceTimersByTimeAsync(16_000);
    await Promise.all([second, ended]);
  } finally {
    vi.useRealTimers();
    first?.release();
  }
});

it('needs no room on the drive', async () => {
  const copy = await takeSingleCopy(folder, requests);
  // The lock is a database that nothing is written to, with its journal in memory.
  const sizes = readdirSync(folder).map((name) => statSync(join(folder, name)).size);
  expect(Math.max(...sizes)).toBe(0);
  copy?.release();
});

it('another process can end the running copy', async () => {
  const end = vi.fn(nothing);
  const copy = await takeSingleCopy(folder, { ...requests, end });
  // Not awaited, since this end closes nothing and the call would wait out its 15 seconds.
  void endRunningCopy(folder);
  await expect.poll(() => end).toHaveBeenCalledTimes(1);
  copy?.release();
});

it.runIf(process.platform !== 'win32')('of two that start at once after a crash, one wins', async () => {
  // What a killed copy leaves behind.
  writeFileSync(join(folder, 'running.sock'), '');
  // The leftover socket is removed only by the holder of the lock, so the loser can't delete the
  // one in use.
  const copies = await Promise.all([takeSingleCopy(folder, requests), takeSingleCopy(folder, requests)]);
  expect(copies.filter((copy) => copy !== null)).toHaveLength(1);
  for (const copy of copies) copy?.release();
});

it('on Windows one folder has one meeting point, however its name is written', () => {
  expect(meetingPoint('d:\\journal', 'win32')).toBe(meetingPoint('D:\\Journal', 'win32'));
});
