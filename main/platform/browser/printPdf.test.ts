/*
 * Prints reports in a real browser and checks the PDF as text, down to its table of objects, with
 * no PDF library in between.
 */
import { tmpdir } from 'node:os';
import { expect, it } from 'vitest';
import { NEXT_PDF_PART } from '../../../shared/trades/exports';
import { browserPaths } from './browserPaths';
import { printPdf } from './printPdf';

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

const PRINTING = { executables: browserPaths(), tempFolder: tmpdir() };

it('prints a document in its own page size, with its pictures', async () => {
  const asked: string[] = [];
  const readShot = async ({ pathname }: URL) => {
    asked.push(pathname);
    return { type: 'image/png', bytes: Buffer.from(DOT, 'base64') };
  };
  const pdf = await printPdf(
    '<!doctype html><style>@page { size: 480px 240px }</style><img src="kestrune-shot://shots/a%20b.png" width="9">',
    { ...PRINTING, schemes: new Map([['kestrune-shot', readShot]]) },
  );
  const text = Buffer.from(pdf).toString('latin1');
  expect(asked).toEqual(['/a%20b.png']);
  expect(text).toMatch(/MediaBox \[0 0 360 180\]/); // in points of 1/72 inch
  expect(text).toContain('/Subtype /Image');
});

it('prints a long report in parts, which make one file', async () => {
  const html = `<!doctype html><title>Long</title><body><p>one</p>${NEXT_PDF_PART}<p>two</p>${NEXT_PDF_PART}<p>three</p>`;
  // In latin1 each byte becomes one character, so the byte offsets in the file's table are also
  // places in this string.
  const pdf = Buffer.from(await printPdf(html, { ...PRINTING, schemes: new Map() })).toString('latin1');
  expect(pdf.match(/\/Type \/Page\b/g)).toHaveLength(3);
  expect(pdf.match(/\/Count \d+/g)?.at(-1)).toBe('/Count 3');

  // A reader finds every object by its place in the table, and every object that is named exists.
  const table = pdf.slice(Number(/startxref\n(\d+)/.exec(pdf)?.[1]));
  // Only entries in use end in n. Entry 0 is a free one ending in f, so it drops out and index 0
  // stands for object 1.
  const places = [...table.matchAll(/^(\d{10}) 00000 n/gm)].map(([, place]) => Number(place));
  for (const [index, place] of places.entries()) expect(pdf.startsWith(`${index + 1} 0 obj`, place)).toBe(true);
  const named = [...pdf.matchAll(/ (\d+) 0 R\b/g)].map(([, number]) => Number(number));
  // The loop has shown that the objects count up from 1 without a gap, so the highest number named
  // is enough to compare.
  expect(Math.max(...named)).toBeLessThanOrEqual(places.length);
});
