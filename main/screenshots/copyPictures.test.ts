import { mkdirSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { cp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { copyPictures } from './copyPictures';

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  return { ...fs, cp: vi.fn(fs.cp) };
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
afterEach(() => rmSync(folder, { recursive: true }));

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

it('fails when their drive is taken away', async () => {
  await expect(copyDuring(() => rmSync(from, { recursive: true }))).rejects.toThrow('ENOENT');
});

it.each([
  { name: 'an empty one', spoil: () => writeFileSync(join(from, OLD), ''), copied: [OTHER] },
  {
    name: 'one that breaks off',
    spoil: () =>
      vi.mocked(cp).mockImplementationOnce(async (_, copy) => {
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
