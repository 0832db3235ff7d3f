/*
 * Starts the packaging script in a process of its own, with one bad pair of update variables per
 * case, and expects exit code 1 and the reason on stderr.
 */
import { spawnSync } from 'node:child_process';
import { generateKeyPairSync } from 'node:crypto';
import { expect, it } from 'vitest';

const KEY_TEXT = { type: 'pkcs8', format: 'pem' } as const;
const KEY = generateKeyPairSync('ed25519').privateKey.export(KEY_TEXT).toString();
/**
 * Parses as a private key but is of a type that only agrees on shared secrets, so its case reaches
 * the check for ed25519 and not the catch for unreadable text.
 */
const OTHER_KEY = generateKeyPairSync('x25519').privateKey.export(KEY_TEXT).toString();
const ADDRESS = 'https://updates.example/feed.json';

it.each([
  { name: 'a key without an address', key: KEY, problem: 'KESTRUNE_FEED_ADDRESS is not' },
  { name: 'an address without a key', address: ADDRESS, problem: 'KESTRUNE_SIGNING_KEY is not' },
  { name: 'a bare name', address: 'updates.example', key: KEY, problem: 'begins with https' },
  { name: 'an open address', address: 'http://updates.example/', key: KEY, problem: 'begins with https' },
  { name: 'the name of a key file', address: ADDRESS, key: 'key.pem', problem: 'the text of a private' },
  { name: 'a key that signs nothing', address: ADDRESS, key: OTHER_KEY, problem: 'the text of a private' },
])('makes no installer with $name for its updates, and says why', ({ address = '', key = '', problem }) => {
  // Sets both variables in every case, over whatever the environment of the test run holds.
  const env = { ...process.env, KESTRUNE_FEED_ADDRESS: address, KESTRUNE_SIGNING_KEY: key };
  const { status, stderr } = spawnSync(process.execPath, ['scripts/package.mjs'], { env, encoding: 'utf8' });
  expect(status).toBe(1);
  expect(stderr).toContain(problem);
  // A single line: an uncaught error would print its stack as well.
  expect(stderr.trim().split('\n')).toHaveLength(1);
});
