import { generateKeyPairSync } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { signRelease } from './release';
import { feedUpdateClient } from './updateClient';

const keys = generateKeyPairSync('ed25519');
const strangerKeys = generateKeyPairSync('ed25519');
const INSTALLER = 'the new program';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-update-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

function updates(release: { version: string; signedWith?: typeof keys.privateKey; sent?: BodyInit }) {
  const key = (release.signedWith ?? keys.privateKey).export({ type: 'pkcs8', format: 'pem' }).toString();
  const feed = signRelease(release.version, 'setup.exe', Buffer.from(INSTALLER), key);
  const installed: string[] = [];
  const client = feedUpdateClient({
    feed: {
      address: 'https://updates.example/feed.json',
      publicKey: keys.publicKey.export({ type: 'spki', format: 'pem' }).toString(),
    },
    version: '1.9.0',
    folder,
    replaceProgram: async (installer) => void installed.push(installer),
    load: async (address) =>
      String(address).endsWith('feed.json') ? Response.json(feed) : new Response(release.sent ?? INSTALLER),
  });
  return { client, installed };
}

it.each([
  { version: '1.10.0', found: '1.10.0' },
  { version: '1.9.0', found: null },
  { version: '1.8.9', found: null },
])('the feed offers $version to 1.9.0: $found', async ({ version, found }) => {
  expect(await updates({ version }).client.check()).toBe(found);
});

it('refuses a feed signed by anybody else', async () => {
  const { client } = updates({ version: '2.0.0', signedWith: strangerKeys.privateKey });
  await expect(client.check()).rejects.toThrow('not signed');
});

it('installs what was signed, and keeps nothing else', async () => {
  const good = updates({ version: '2.0.0' });
  await good.client.check();
  await good.client.download(() => {});
  await good.client.install();
  expect(good.installed.map((path) => readFileSync(path, 'utf8'))).toEqual([INSTALLER]);

  writeFileSync(good.installed[0] ?? '', 'something else');
  await expect(good.client.install()).rejects.toThrow('not the one that was signed');

  const changed = updates({ version: '2.0.0', sent: 'something else' });
  await changed.client.check();
  await expect(changed.client.download(() => {})).rejects.toThrow('not the one that was signed');
  expect(existsSync(good.installed[0] ?? '')).toBe(false);
});

it('ends a download that never ends, and keeps nothing of it', async () => {
  const part = new Uint8Array(16_000_000);
  let isEnded = false;
  const sent = new ReadableStream({
    pull: (stream) => stream.enqueue(part),
    cancel() {
      isEnded = true;
    },
  });
  const { client } = updates({ version: '2.0.0', sent });
  await client.check();
  await expect(client.download(() => {})).rejects.toThrow('larger than any installer');
  expect(isEnded).toBe(true);
  expect(readdirSync(folder)).toEqual([]);
});
