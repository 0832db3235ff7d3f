import { mkdirSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { cp, readFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { copyPictures } from './copyPictures';
import { makeUnreadable } from './testUnreadable';

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  const { refusing } = await import('./testUnreadable');
  return { ...fs, cp: vi.fn(refusing(fs.cp)), readdir: refusing(fs.readdir), readFile: vi.fn(refusing(fs.readFile)) };
});

const OLD = '01234567-89ab-cdef-0123-456789abcdef.png';
const NEW = 'ES_Sim1_20241105_093012_shot_1_ks89abcdef.png';
const OTHER = 'ES_Sim1_20241105_093012_shot_2_ks00000001.png';

let folder = '';
let from = '';
let to = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-pictures-'));
  [from, to] = [join(folder, 'from'), join(folder, 'to')];
  mkdirSync(from);
  for (const name of [OLD, OTHER]) writeFileSync(join(from, name), name);
});
afterEach(() => {
  vi.mocked(cp).mockReset();
  rmSync(folder, { recursive: true });
});

/** The change happens when the copying has just begun. */
function copyDuring(change: () => void): Promise<string[]> {
  vi.mocked(cp).mockImplementationOnce(async (picture, copy, options) => {
    change();
    await cp(picture, copy, options);
  });
  return copyPictures(from, to, [OLD, OTHER]);
}

it.each([
  { name: 'is renamed', change: () => renameSync(join(from, OLD), join(from, NEW)), copied: [OTHER, NEW] },
  { name: 'is removed', change: () => rmSync(join(from, OLD)), copied: [OTHER] },
])('copies all that is there when one $name meanwhile', async ({ change, copied }) => {
  expect(await copyDuring(change)).toEqual(copied);
  expect(readdirSync(to).sort()).toEqual(copied.toSorted());
});

it('copies what it can until their drive is taken away', async () => {
  expect(await copyDuring(() => rmSync(from, { recursive: true }))).toEqual([]);
});

it('goes on without one that can’t be read', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  makeUnreadable(join(from, OLD));
  expect(await copyPictures(from, to, [OLD, OTHER])).toEqual([OTHER]);
  expect(readdirSync(to)).toEqual([OTHER]);
});

it('copies one that was held at first, also after one that has gone', async () => {
  const held = Object.assign(new Error('held'), { code: 'EBUSY' });
  vi.mocked(cp).mockRejectedValueOnce(held);
  vi.mocked(readFile).mockRejectedValueOnce(new Error('gone')).mockRejectedValueOnce(held);
  const gone = 'ES_Sim1_20241105_093012_shot_3_ks00000002.png';
  expect(await copyPictures(from, to, [gone, OLD, OTHER])).toEqual([OLD, OTHER]);
});

it.each([
  { name: 'an empty one', spoil: () => writeFileSync(join(from, OLD), ''), copied: [OTHER] },
  {
    name: 'one that breaks off',
    spoil: () =>
      vi.mocked(cp).mockImplementation(async (_, copy) => {
        writeFileSync(String(copy), 'ha');
        throw new Error('cut off');
      }),
    copied: null,
  },
])('never replaces a whole picture by $name', async ({ spoil, copied }) => {
  mkdirSync(to);
  writeFileSync(join(to, OLD), 'whole');
  spoil();
  expect(await copyPictures(from, to, [OLD, OTHER]).catch(() => null)).toEqual(copied);
  expect(readFileSync(join(to, OLD), 'utf8')).toBe('whole');
});
