import { tmpdir } from 'node:os';
import { expect, it } from 'vitest';
import { browserPath } from './browserPath';
import { printPdf } from './printPdf';

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

it('prints a document in its own page size, with its pictures', async () => {
  const asked: string[] = [];
  const readShot = async ({ pathname }: URL) => {
    asked.push(pathname);
    return { type: 'image/png', bytes: Buffer.from(DOT, 'base64') };
  };
  const pdf = await printPdf(
    '<!doctype html><style>@page { size: 480px 240px }</style><img src="kestrune-shot://shots/a%20b.png" width="9">',
    {
      executable: browserPath() ?? '',
      tempFolder: tmpdir(),
      schemes: new Map([['kestrune-shot', readShot]]),
    },
  );
  const text = Buffer.from(pdf).toString('latin1');
  expect(asked).toEqual(['/a%20b.png']);
  expect(text).toMatch(/MediaBox \[0 0 360 180\]/); // in points of 1/72 inch
  expect(text).toContain('/Subtype /Image');
});
