import { statfsSync } from 'node:fs';
import { dirname } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import type { Journal } from './database';
import { isDriveFull } from './isDriveFull';

const LOOK_MS = 2000;
/** Other programs write and delete all the time: only so much more than there was is room that somebody made. */
const ROOM_BYTES = 1_000_000;

let folder = '';
let tell = (_isFull: boolean): void => {};
let isFull = false;

/** Has `push` told when a change doesn't fit on the journal's drive any more, and when there is room again. */
export function setFullDriveNotifier(journal: Journal, push: (isFull: boolean) => void): void {
  folder = dirname(journal.name);
  tell = push;
}

/** Names the full drive when something that the trader asked for has failed because of it. */
export function tellFullDrive(error: unknown): void {
  // Files fail with other errors, and may lie on other drives.
  if (!(error instanceof BetterSqlite3.SqliteError && isDriveFull(error))) return;
  tell(true);
  if (!isFull) lookForRoom();
  isFull = true;
}

/** The same for work that is tried again and again by itself: the trader may have read the notice and closed it. */
export function tellFullDriveOnce(error: unknown): void {
  if (!isFull) tellFullDrive(error);
}

function lookForRoom(): void {
  let least = freeBytes();
  const timer = setInterval(() => {
    const free = freeBytes();
    least = Math.min(least, free);
    if (free <= least + ROOM_BYTES) return;
    clearInterval(timer);
    isFull = false;
    tell(false);
  }, LOOK_MS);
}

function freeBytes(): number {
  try {
    const { bavail, bsize } = statfsSync(folder);
    return bavail * bsize;
  } catch {
    // The drive is away.
    return 0;
  }
}
