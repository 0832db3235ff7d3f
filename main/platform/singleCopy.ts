import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export type SingleCopy = { release(): void };

/**
 * Makes this process the one copy that works on the data folder. When another copy runs already, that one is asked to
 * show itself and the answer is null. One that can't, since its window is closing, is waited for.
 */
export async function takeSingleCopy(
  dataFolder: string,
  showYourself: () => Promise<unknown>,
): Promise<SingleCopy | null> {
  const address = meetingPoint(dataFolder);
  for (let attempt = 0; attempt < 3; attempt += 1) {
    const server = await listen(address, showYourself);
    if (server !== null) return { release: () => server.close() };
    if (await callRunningCopy(address)) return null;
    // Nobody is there any more, but a killed copy leaves its socket behind. Windows removes a pipe by itself.
    if (process.platform !== 'win32') rmSync(address, { force: true });
  }
  throw new Error(`Kestrune can't tell whether it runs already: ${address} can't be used.`);
}

// Linux cuts longer socket paths silently.
const MAX_SOCKET_PATH = 100;

function meetingPoint(dataFolder: string): string {
  const id = createHash('sha256').update(dataFolder).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return `\\\\.\\pipe\\kestrune-${id}`;
  const path = join(dataFolder, 'running.sock');
  return Buffer.byteLength(path) <= MAX_SOCKET_PATH ? path : join(tmpdir(), `kestrune-${id}.sock`);
}

const SHOWN = 'shown';

function listen(address: string, showYourself: () => Promise<unknown>): Promise<Server | null> {
  return new Promise((resolve, reject) => {
    const server = createServer((caller) => {
      caller.on('error', () => {});
      // Left without an answer, the caller learns by the end of this process that it may start.
      showYourself().then(
        () => caller.end(SHOWN),
        () => {},
      );
    });
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') resolve(null);
      else reject(error);
    });
    server.listen(address, () => {
      server.unref();
      resolve(server);
    });
  });
}

function callRunningCopy(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const call = connect(address);
    call.once('data', () => {
      resolve(true);
      call.destroy();
    });
    call.on('error', () => {});
    call.once('close', () => resolve(false));
  });
}
