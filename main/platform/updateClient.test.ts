/*
 * Runs the update client against a feed and an installer served from memory, with real signatures
 * and a real temporary folder. Each test gets its client from one helper, which signs an entry for
 * the same installer text and can then serve other bytes or use another key. Calls go in the order
 * check, download, install, because the later two rely on the release that the check has
 * remembered. The folder is new for each test, but clients within one test share it.
 */
import { generateKeyPairSync } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { signRelease } from './release';
import { feedUpdateClient } from './updateClient';

const keys = generateKeyPairSync('ed25519');
/**
 * The client is still given the public half of the first pair, so what this one signs must be
 * refused.
 */
const strangerKeys = generateKeyPairSync('ed25519');
const INSTALLER = 'the new program';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-update-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

/**
 * What is left out is served as it was signed; `sent` replaces the installer's bytes, `feed` the
 * whole answer of the feed.
 */
type Served = { version: string; signedWith?: typeof keys.privateKey; sent?: BodyInit; feed?: BodyInit };

function updates(release: Served) {
  const key = (release.signedWith ?? keys.privateKey).export({ type: 'pkcs8', format: 'pem' }).toString();
  // The entry is made from INSTALLER even when other bytes are sent, so such a release passes the
  // check and fails only after its download.
  const entry = signRelease(release.version, 'setup.exe', Buffer.from(INSTALLER), key);
  const installed: string[] = [];
  const client = feedUpdateClient({
    feed: {
      address: 'https://updates.example/feed.json',
      publicKey: keys.publicKey.export({ type: 'spki', format: 'pem' }).toString(),
    },
    version: '1.9.0',
    folder,
    // Returns without ending the program, as an installer does that has given up.
    replaceProgram: async (installer) => void installed.push(installer),
    load: async (address) =>
      new Response(
        String(address).endsWith('feed.json') ? (release.feed ?? JSON.stringify(entry)) : (release.sent ?? INSTALLER),
      ),
  });
  return { client, installed };
}

// As text, "1.10.0" would sort before "1.9.0"; the parts have to be compared as numbers.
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

  // The file is read again at each install, so a change after the download is still noticed.
  writeFileSync(good.installed[0] ?? '', 'something else');
  await expect(good.client.install()).rejects.toThrow('not the one that was signed');

  const changed = updates({ version: '2.0.0', sent: 'something else' });
  await changed.client.check();
  await expect(changed.client.download(() => {})).rejects.toThrow('not the one that was signed');
  // Both clients use the same path: the refused install, the second check and the refused download
  // each remove what stands there.
  expect(existsSync(good.installed[0] ?? '')).toBe(false);
});

/** What never ends, in parts as large as a packed answer can give. */
function endless() {
  // The seventh part brings an installer to 112,000,000 bytes, over its limit of 100,000,000; a
  // feed is over its 100,000 with the first.
  const part = new Uint8Array(16_000_000);
  const sent = { isEnded: false };
  const body = new ReadableStream({
    pull: (stream) => stream.enqueue(part),
    // Called when the client's loop over the body throws, which is how the test learns that the
    // rest is no longer fetched.
    cancel() {
      sent.isEnded = true;
    },
  });
  return { sent, body };
}

it('ends a download that never ends, and keeps nothing of it', async () => {
  const { sent, body } = endless();
  const { client } = updates({ version: '2.0.0', sent: body });
  await client.check();
  await expect(client.download(() => {})).rejects.toThrow('larger than any installer');
  expect(sent.isEnded).toBe(true);
  expect(readdirSync(folder)).toEqual([]);
});

it('ends a check whose answer never ends', async () => {
  const { sent, body } = endless();
  await expect(updates({ version: '2.0.0', feed: body }).client.check()).rejects.toThrow('larger than any feed');
  expect(sent.isEnded).toBe(true);
});
