import { createWriteStream } from 'node:fs';
import { mkdir, readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { json } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { versionAtLeast } from '../../shared/settings/versionAtLeast';
import { discardFile, removeFile } from './fileSteps';
import { checksum, type Release, readRelease, type UpdateFeed } from './release';

export type UpdateClient = {
  /** The newer version that the feed offers, or null when there is none. */
  check(): Promise<string | null>;
  /** Fetches the update found by the last check; reports its progress in percent. */
  download(progress: (percent: number) => void): Promise<void>;
  /**
   * Installs the downloaded update without asking, which ends the program and starts it again. It resolves when the
   * installer has given up, and has told the trader why.
   */
  install(): Promise<void>;
};

type UpdateClientOptions = {
  feed: UpdateFeed;
  version: string;
  folder: string;
  /** Runs the installer, silently, which ends the program unless it gives up. */
  replaceProgram(installer: string): Promise<void>;
  load?: typeof fetch;
};

/** Many times the size of a feed, and several times that of an installer. */
const MAX_BYTES = { feed: 100_000, installer: 100_000_000 };

/** Updates over a signed feed: nothing is kept, let alone run, that the feed's key has not signed. */
export function feedUpdateClient({
  feed,
  version,
  folder,
  replaceProgram,
  load = fetch,
}: UpdateClientOptions): UpdateClient {
  const installer = join(folder, 'kestrune-update.exe');
  let found: Release | null = null;

  async function refuseChanged(): Promise<void> {
    if (found?.sha512 === checksum(await readFile(installer))) return;
    removeFile(installer);
    throw new Error('The downloaded update is not the one that was signed');
  }

  /** Keeps nothing of what doesn't arrive whole. */
  async function keep(parts: AsyncIterable<Uint8Array>): Promise<void> {
    await mkdir(folder, { recursive: true });
    try {
      await pipeline(parts, createWriteStream(installer));
    } catch (error) {
      discardFile(installer);
      throw error;
    }
  }

  return {
    async check() {
      // What an earlier run has downloaded is installed by now, or out of date; at worst it is left for the next check.
      await rm(folder, { recursive: true, force: true }).catch(() => {});
      const answer = await loaded(load, feed.address);
      const release = readRelease(await json(partsOf(answer, 'feed')), feed);
      found = versionAtLeast(version, release.version) ? null : release;
      return found?.version ?? null;
    },

    async download(progress) {
      if (found === null) throw new Error('No update was found yet');
      const answer = await loaded(load, found.installer);
      const total = Number(answer.headers.get('content-length'));
      const report = (received: number) => {
        if (total > 0) progress(Math.min(100, (100 * received) / total));
      };
      await keep(partsOf(answer, 'installer', report));
      await refuseChanged();
    },

    async install() {
      await refuseChanged();
      await replaceProgram(installer);
    },
  };
}

/** The answer as it arrives, unpacked; one that is larger than any such file is broken off. */
async function* partsOf({ body }: Response, file: keyof typeof MAX_BYTES, report = (_received: number) => {}) {
  let received = 0;
  for await (const part of body ?? []) {
    received += part.length;
    if (received > MAX_BYTES[file]) throw new Error(`The update's ${file} is larger than any ${file}`);
    report(received);
    yield part;
  }
}

async function loaded(load: typeof fetch, address: string): Promise<Response> {
  if (new URL(address).protocol !== 'https:') throw new Error(`Updates come over https only, not from ${address}`);
  const answer = await load(address).catch((error: Error) => {
    // What went wrong, such as a refused certificate, stands only in the cause.
    throw error.cause instanceof Error ? error.cause : error;
  });
  if (!answer.ok) throw new Error(`${address} answered ${answer.status}`);
  return answer;
}
