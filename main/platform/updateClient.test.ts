import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { feedUpdateClient } from './updateClient';

const keys = generateKeyPairSync('ed25519');
const strangerKeys = generateKeyPairSync('ed25519');
const INSTALLER = 'the new program';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-update-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

function updates(release: { version: string; signedWith?: typeof keys.privateKey; sent?: string }) {
  const sha512 = createHash('sha512').update(INSTALLER).digest('hex');
  const signature = sign(null, Buffer.from(`${release.version}\n${sha512}`), release.signedWith ?? keys.privateKey);
  const feed = { version: release.version, installer: 'setup.exe', sha512, signature: signature.toString('base64') };
  const installed: string[] = [];
  const client = feedUpdateClient({
    feed: {
      address: 'https://updates.example/feed.json',
      publicKey: keys.publicKey.export({ type: 'spki', format: 'pem' }).toString(),
    },
    version: '1.9.0',
    folder,
    replaceProgram: (installer) => installed.push(installer),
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
  good.client.install();
  expect(good.installed.map((path) => readFileSync(path, 'utf8'))).toEqual([INSTALLER]);

  const changed = updates({ version: '2.0.0', sent: 'something else' });
  await changed.client.check();
  await expect(changed.client.download(() => {})).rejects.toThrow('not the one that was signed');
  expect(existsSync(good.installed[0] ?? '')).toBe(false);
});
