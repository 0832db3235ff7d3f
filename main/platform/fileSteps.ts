import { renameSync, rmSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { setTimeout } from 'node:timers/promises';
import { isOneOf, isRecord } from '../../shared/values/checks';

const TRY_AGAIN_MS = 50;
const GIVE_UP_MS = 2000;

/** Gives a file or folder its name, in the place of a file that has it already. */
export function moveFile(from: string, to: string, giveUpMs?: number): void {
  insist(() => renameSync(from, to), giveUpMs);
}

/** Deletes a file or a whole folder; one that is missing is no error. */
export function removeFile(path: string, giveUpMs?: number): void {
  insist(() => rmSync(path, { recursive: true, force: true }), giveUpMs);
}

/** Deletes what nobody needs any more: that it can't be deleted is no reason to fail. */
export function discardFile(path: string): void {
  try {
    removeFile(path);
  } catch (error) {
    console.error('Removing old files failed', path, error);
  }
}

/** The same for many files, and other work goes on meanwhile. */
export async function discardFiles(paths: readonly string[], giveUpMs = GIVE_UP_MS): Promise<void> {
  const end = Date.now() + giveUpMs;
  let left = paths;
  for (;;) {
    const steps = await Promise.allSettled(left.map((path) => rm(path, { force: true })));
    const failures = steps.filter((step) => step.status === 'rejected');
    left = left.filter((_path, index) => steps[index]?.status === 'rejected');
    if (left.length === 0) return;
    if (Date.now() >= end) {
      console.error(`Removing ${left.length} old files failed`, left[0], failures[0]?.reason);
      return;
    }
    await setTimeout(TRY_AGAIN_MS);
  }
}

/** On Windows a file may be held for moments by a virus scanner or a backup program: the step is tried until then. */
export function insist<Result>(step: () => Result, giveUpMs = GIVE_UP_MS): Result {
  const end = Date.now() + giveUpMs;
  for (;;) {
    try {
      return step();
    } catch (error) {
      if (!isHeld(error) || Date.now() >= end) throw error;
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, TRY_AGAIN_MS);
    }
  }
}

/** Whether another program may be what kept a step from its file, as the system or the database tells it. */
export function isHeld(error: unknown): boolean {
  if (!isRecord(error)) return false;
  return isOneOf(error.code, ['EACCES', 'EBUSY', 'ENOTEMPTY', 'EPERM']) || HELD_DATABASE.test(String(error.code));
}

const HELD_DATABASE = /^SQLITE_(BUSY|CANTOPEN|READONLY)/;
