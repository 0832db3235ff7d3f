/*
 * Checks with real folders which names count as price files and how they are grouped by contract
 * month, and with a hand-made index in which order the files are tried for a contract.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { candidateFiles, indexPriceFolders } from './priceFileIndex';

it('finds the price files of each contract month, those of the main folder first', async () => {
  const root = mkdtempSync(join(tmpdir(), 'kestrune-'));
  try {
    // The last folder is never created: a missing folder has to count as empty and not make the
    // indexing fail.
    const folders = [join(root, 'main'), join(root, 'extra'), join(root, 'gone')];
    const names = [
      ['ESZ24-CME.scid', 'ES.scid', 'ESZ24.txt', 'NQZ24.scid'],
      ['ESZ4.scid', 'esz24_1.SCID'],
    ];
    for (const [place, files] of names.entries()) {
      mkdirSync(folders[place] ?? '');
      for (const name of files) writeFileSync(join(folders[place] ?? '', name), '');
    }
    const index = await indexPriceFolders(folders);
    // ES.scid names no month and ESZ24.txt has another ending, so neither adds a key.
    expect([...index.keys()].sort()).toEqual(['ES Z 4', 'NQ Z 4']);
    const [first, ...others] = index.get('ES Z 4') ?? [];
    expect(first).toBe(join(root, 'main', 'ESZ24-CME.scid'));
    // Sorted because only the order between folders is promised, not the one within a folder.
    expect(others.sort()).toEqual([join(root, 'extra', 'ESZ4.scid'), join(root, 'extra', 'esz24_1.SCID')]);
  } finally {
    rmSync(root, { recursive: true });
  }
});

it.each([
  {
    contract: 'MESZ24',
    files: ['MES Z 4', 'ES Z 4', 'MES U 4', 'ES U 4', 'ES H 5', 'MES H 5', 'ES M 5'],
  },
  { contract: 'ESZ24', files: ['ES Z 4', 'MES Z 4', 'MES U 4', 'ES U 4', 'ES H 5', 'MES H 5', 'ES M 5'] },
  { contract: 'CLF25', files: ['CL G 5'] },
  { contract: 'ES', files: [] },
  { contract: 'XYZZ24', files: [] },
])('tries for $contract its own file, its twin and then the nearest months', ({ contract, files }) => {
  // The keys stand in a different order from the expected lists, so the order of the result has to
  // come from candidateFiles. There is no key for CLF25 itself, which leaves the next month alone.
  const keys = ['ES M 5', 'ES H 5', 'MES U 4', 'ES U 4', 'ES Z 4', 'MES Z 4', 'MES H 5', 'CL G 5'];
  expect(candidateFiles(new Map(keys.map((key) => [key, [key]])), { contract })).toEqual(files);
});
