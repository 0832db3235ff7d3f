import { createHash, createPublicKey, verify } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { isRecord, isText } from '../../shared/values/checks';
import { removeFile } from './fileSteps';

export type UpdateClient = {
  /** The newer version that the feed offers, or null when there is none. */
  check(): Promise<string | null>;
  /** Fetches the update found by the last check; reports its progress in percent. */
  download(progress: (percent: number) => void): Promise<void>;
  /** Ends the program, installs the downloaded update without asking, and starts the program again. */
  install(): void;
};

/** Where an installed program finds its updates, and the key that signs them. */
export type UpdateFeed = { address: string; publicKey: string };

/** One release as the feed names it; the signature covers its version and its installer's checksum. */
type Release = { version: string; installer: string; sha512: string; signature: string };

export type UpdateClientOptions = {
  feed: UpdateFeed;
  version: string;
  folder: string;
  /** Ends the program and runs the installer once it is gone. */
  replaceProgram(installer: string): void;
  load?: typeof fetch;
};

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

  return {
    async check() {
      const answer = await loaded(load, feed.address);
      const release = readRelease(await answer.json(), feed);
      found = isNewer(release.version, version) ? release : null;
      return found?.version ?? null;
    },

    async download(progress) {
      if (found === null) throw new Error('No update was found yet');
      const answer = await loaded(load, found.installer);
      if (answer.body === null) throw new Error('The update is empty');
      const total = Number(answer.headers.get('content-length'));
      await mkdir(folder, { recursive: true });
      const parts = partsOf(answer.body, (received) => {
        if (total > 0) progress(Math.min(100, (100 * received) / total));
      });
      await pipeline(parts, createWriteStream(installer));
      const sum = createHash('sha512')
        .update(await readFile(installer))
        .digest('hex');
      if (sum !== found.sha512) {
        removeFile(installer);
        throw new Error('The downloaded update is not the one that was signed');
      }
    },

    install: () => replaceProgram(installer),
  };
}

async function* partsOf(body: ReadableStream<Uint8Array>, count: (received: number) => void) {
  const reader = body.getReader();
  let received = 0;
  for (let next = await reader.read(); !next.done; next = await reader.read()) {
    received += next.value.length;
    count(received);
    yield next.value;
  }
}

async function loaded(load: typeof fetch, address: string): Promise<Response> {
  if (new URL(address).protocol !== 'https:') throw new Error(`Updates come over https only, not from ${address}`);
  const answer = await load(address);
  if (!answer.ok) throw new Error(`${address} answered ${answer.status}`);
  return answer;
}

function readRelease(value: unknown, feed: UpdateFeed): Release {
  if (!isRecord(value)) throw new Error('The update feed is not readable');
  const { version, installer, sha512, signature } = value;
  if (!isText(version) || !isText(installer) || !isText(sha512) || !isText(signature) || !VERSION.test(version)) {
    throw new Error('The update feed is not readable');
  }
  const signed = Buffer.from(`${version}\n${sha512}`);
  if (!verify(null, signed, createPublicKey(feed.publicKey), Buffer.from(signature, 'base64'))) {
    throw new Error('The update feed is not signed with the right key');
  }
  return { version, installer: new URL(installer, feed.address).href, sha512, signature };
}

const VERSION = /^\d+(\.\d+)*$/;

function isNewer(version: string, than: string): boolean {
  const [a, b] = [version, than].map((text) => text.split('.').map(Number));
  for (let index = 0; index < Math.max(a?.length ?? 0, b?.length ?? 0); index += 1) {
    const difference = (a?.[index] ?? 0) - (b?.[index] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}
