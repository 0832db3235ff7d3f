import { deflateSync, inflateSync } from 'node:zlib';
import { PDFDocument, PDFRawStream } from '@cantoo/pdf-lib';
import { expect, it } from 'vitest';
import { compactPictures } from './compactPictures';

/** What becomes of a picture on a page of one inch, for which 225 pixels in each direction are enough. */
async function compacted(size: number, contents: Uint8Array, filter = 'FlateDecode') {
  const document = await PDFDocument.create();
  document.addPage([72, 72]);
  const marks = { Subtype: 'Image', Width: size, Height: size, ColorSpace: 'DeviceRGB', Filter: filter };
  document.context.register(document.context.stream(contents, marks));
  const compact = await PDFDocument.load(await compactPictures(await document.save()));
  for (const [, object] of compact.context.enumerateIndirectObjects()) {
    if (!(object instanceof PDFRawStream)) continue;
    const text = object.dict.toString().replace(/\s+/g, ' ');
    if (text.includes('/Image')) return { marks: text, contents: object.contents };
  }
  throw new Error('The picture is gone');
}

/** Rows of blue above rows of white. */
function twoColours(size: number): Uint8Array {
  const half = (size * size) / 2;
  return deflateSync(Uint8Array.from({ length: half * 6 }, (_, at) => (at < half * 3 && at % 3 < 2 ? 0 : 255)));
}

it.each([
  { size: 448, left: 448 },
  { size: 452, left: 226 },
  { size: 1000, left: 250 },
])('leaves $left of $size pixels, a byte for each', async ({ size, left }) => {
  const { marks, contents } = await compacted(size, twoColours(size));
  expect(marks).toMatch(new RegExp(`/Width ${left} /Height ${left} `));
  expect(marks).toMatch(/Indexed \/DeviceRGB 1 <(0000FFFFFFFF|FFFFFF0000FF)>/i);
  const pixels = inflateSync(contents);
  expect([pixels.length, pixels.indexOf(pixels.at(-1) ?? 0)]).toEqual([left * left, (left * left) / 2]);
});

it.each([
  { name: 'a JPEG file', contents: Buffer.from('not unpacked'), filter: 'DCTDecode' },
  { name: 'shades of grey', contents: deflateSync(new Uint8Array(500 * 500)), filter: 'FlateDecode' },
])('takes $name over as it is', async ({ contents, filter }) => {
  const compact = await compacted(500, contents, filter);
  expect(Buffer.from(compact.contents)).toEqual(contents);
  expect(compact.marks).toContain('/Width 500 /Height 500 /ColorSpace /DeviceRGB');
});
