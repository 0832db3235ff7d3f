/*
 * Checks which addresses yield a picture and which yield null. A minimal host catches the reader
 * that serveScreenshots registers, so the tests can call it directly with a URL.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { screenshotUrl } from '../../shared/settings/media';
import type { ServedFile } from '../platform/host';
import { loadMediaFolder } from './mediaFolder';
import { serveScreenshots } from './serveScreenshots';

const NAME = 'ES_A_20241105_093012_shot_1_ks3fa9c2d1';

let data: string;
let read: (address: URL) => Promise<ServedFile | null>;
beforeAll(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-'));
  mkdirSync(join(data, 'screenshots'));
  for (const name of [`${NAME}.jpg`, `${NAME}.PNG`, 'notes.png'])
    writeFileSync(join(data, 'screenshots', name), 'shot');
  // The same valid name one folder up: if a path could climb out, the test would get these bytes
  // instead of null.
  writeFileSync(join(data, `${NAME}.jpg`), 'outside');
  loadMediaFolder(data);
  serveScreenshots({
    serveScheme: (_scheme, reader) => {
      read = reader;
    },
  });
});
afterAll(() => rmSync(data, { recursive: true }));

it('serves a picture', async () => {
  const file = await read(new URL(screenshotUrl(`${NAME}.jpg`)));
  expect(file).toEqual({ type: 'image/jpeg', bytes: Buffer.from('shot') });
});

// An upper-case extension, a missing file, a name outside the pattern, both kinds of encoded
// slash, and an escape cut short that can't be decoded.
it.each([`${NAME}.PNG`, `${NAME}.gif`, 'notes.png', `..%2F${NAME}.jpg`, `..%5C${NAME}.jpg`, '%E0%A4%A'])(
  'has nothing at %s',
  async (path) => {
    expect(await read(new URL(`kestrune-shot://shots/${path}`))).toBeNull();
  },
);
