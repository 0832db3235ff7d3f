import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { isRecord } from '../../shared/values/checks';
import { pause } from './pause';
import { EXIT_CODES, StartError } from './startError';

export type SingleCopy = { release(): void };

/** What another process may ask of the running copy. */
export type CopyRequests = {
  show(): Promise<unknown>;
  /** Closes the window as the trader does, which ends the program. */
  end(): Promise<unknown>;
};

const ASK_AGAIN_MS = 50;
const GIVE_UP_MS = 15_000;

/**
 * Makes this process the one copy that works on the data folder. When another copy runs already, that one is asked to
 * show itself and the answer is null. One that can't, since its window is closing, is waited for.
 */
export async function takeSingleCopy(dataFolder: string, requests: CopyRequests): Promise<SingleCopy | null> {
  const address = meetingPoint(dataFolder);
  const end = Date.now() + GIVE_UP_MS;
  while (Date.now() < end) {
    const unlock = lock(join(dataFolder, 'running.lock'));
    if (unlock !== null) {
      // A killed copy leaves its socket behind. Windows removes a pipe by itself.
      if (process.platform !== 'win32') rmSync(address, { force: true });
      const server = await listen(address, requests);
      return {
        release() {
          server.close();
          unlock();
        },
      };
    }
    if (await callRunningCopy(address, 'show')) return null;
    await pause(ASK_AGAIN_MS);
  }
  throw new StartError(
    "Kestrune is running already, but its window doesn't answer. Wait a minute; if it stays so, restart your PC.",
    { exitCode: EXIT_CODES.journalHeld },
  );
}

/** Ends the copy that works on the data folder, if there is one, and waits until it is gone, but not for ever. */
export async function endRunningCopy(dataFolder: string): Promise<void> {
  await callRunningCopy(meetingPoint(dataFolder), 'end');
}

/**
 * Null while another copy holds the lock. The system frees the lock of a process that was killed; Node itself offers no
 * such locks, but the database does.
 */
function lock(file: string): (() => void) | null {
  const holder = new BetterSqlite3(file, { timeout: 0 });
  try {
    // On a full drive it would fail for want of a file of its own, before the journal can tell what is wrong.
    holder.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE');
    return () => holder.close();
  } catch (error) {
    holder.close();
    if (isRecord(error) && error.code === 'SQLITE_BUSY') return null;
    throw error;
  }
}

// Linux cuts longer socket paths silently.
const MAX_SOCKET_PATH = 100;

/** Where the copies that work on one data folder meet. */
export function meetingPoint(dataFolder: string, platform = process.platform): string {
  // Windows doesn't tell D:\Journal from d:\journal.
  const name = platform === 'win32' ? dataFolder.toLowerCase() : dataFolder;
  const id = createHash('sha256').update(name).digest('hex').slice(0, 16);
  if (platform === 'win32') return `\\\\.\\pipe\\kestrune-${id}`;
  const path = join(dataFolder, 'running.sock');
  return Buffer.byteLength(path) <= MAX_SOCKET_PATH ? path : join(tmpdir(), `kestrune-${id}.sock`);
}

const SHOWN = 'shown';

function listen(address: string, requests: CopyRequests): Promise<Server> {
  return new Promise((resolve, reject) => {
    const server = createServer((caller) => {
      caller.on('error', () => {});
      caller.once('data', (asked) => {
        if (String(asked) === 'end') void requests.end();
        else requests.show().then(() => caller.end(SHOWN), leaveOpen);
      });
    });
    server.once('error', reject);
    server.listen(address, () => {
      server.unref();
      resolve(server);
    });
  });
}

// Without an answer, the caller learns by the end of this process that it may go on.
const leaveOpen = () => {};

/** Answers false when no copy runs, when it ended without a word, and when it hangs. */
function callRunningCopy(address: string, request: keyof CopyRequests): Promise<boolean> {
  return new Promise((resolve) => {
    void pause(GIVE_UP_MS).then(() => resolve(false));
    const call = connect(address, () => call.write(request));
    call.once('data', () => {
      resolve(true);
      call.destroy();
    });
    call.on('error', () => {});
    call.once('close', () => resolve(false));
  });
}
