import { closeSync, fsyncSync, openSync, renameSync, rmSync } from 'node:fs';
import { open, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { isOneOf, isRecord } from '../../shared/values/checks';
import { pause } from './pause';

const TRY_AGAIN_MS = 50;
export const GIVE_UP_MS = 2000;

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
export async function discardFiles(paths: readonly string[], giveUpMs?: number): Promise<void> {
  const steps = await Promise.allSettled(paths.map((path) => whenFree(() => rm(path, { force: true }), giveUpMs)));
  const [failure, ...others] = steps.filter((step) => step.status === 'rejected');
  if (failure) console.error(`Removing ${others.length + 1} old files failed`, failure.reason);
}

/**
 * Deletes a whole folder while other work goes on; one that is missing is no error. File by file: all at once they
 * would keep everything else waiting that is read from a drive.
 */
export async function removeFolder(folder: string, giveUpMs?: number): Promise<void> {
  const entries = await readdir(folder, { withFileTypes: true, recursive: true }).catch(() => []);
  for (const entry of entries) {
    const path = join(entry.parentPath, entry.name);
    if (!entry.isDirectory()) await whenFree(() => rm(path, { force: true }), giveUpMs);
  }
  await whenFree(() => rm(folder, { recursive: true, force: true }), giveUpMs);
}

/** Deletes folders that nobody needs any more. Those that can't be deleted are waited for together. */
export async function discardFolders(folders: readonly string[]): Promise<void> {
  const end = Date.now() + GIVE_UP_MS;
  for (const folder of folders) {
    await removeFolder(folder, end - Date.now()).catch((error) => {
      console.error('Removing old files failed', folder, error);
    });
  }
}

/**
 * Waits until copies are safely on their drive, for what they were made from, or older ones, may go next. That is also
 * when the system tells what it couldn't write, or that the drive was away for a moment and took some along.
 */
export async function settleFiles(paths: readonly string[]): Promise<void> {
  for (const path of paths) {
    try {
      const file = await open(path, 'r+');
      await file.sync().finally(() => file.close());
    } catch (error) {
      needSettled(error);
    }
  }
}

/** The same for a file that the next step, in this very turn, builds on. */
export function settleFile(path: string): void {
  try {
    const file = openSync(path, 'r+');
    try {
      fsyncSync(file);
    } finally {
      closeSync(file);
    }
  } catch (error) {
    needSettled(error);
  }
}

function needSettled(error: unknown): void {
  // One that is held or read-only is there, and the system writes it in its own time.
  if (!isHeld(error) && !isUnknownStep(error)) throw error;
}

/** Some network and cloud drives can't be asked for everything; Windows' own word for that arrives as EISDIR. */
function isUnknownStep(error: unknown): boolean {
  return isRecord(error) && isOneOf(error.code, ['EINVAL', 'EISDIR', 'ENOSYS', 'ENOTSUP']);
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

/** The same for a step that keeps nothing else waiting. */
export async function whenFree<Result>(step: () => Result | Promise<Result>, giveUpMs = GIVE_UP_MS): Promise<Result> {
  const end = Date.now() + giveUpMs;
  for (;;) {
    try {
      return await step();
    } catch (error) {
      if (!isHeld(error) || Date.now() >= end) throw error;
    }
    await pause(TRY_AGAIN_MS);
  }
}

/** Whether another program may be what kept a step from its file, as the system or the database tells it. */
export function isHeld(error: unknown): boolean {
  if (!isRecord(error)) return false;
  return isOneOf(error.code, ['EACCES', 'EBUSY', 'ENOTEMPTY', 'EPERM']) || HELD_DATABASE.test(String(error.code));
}

const HELD_DATABASE = /^SQLITE_(BUSY|CANTOPEN|READONLY)/;
