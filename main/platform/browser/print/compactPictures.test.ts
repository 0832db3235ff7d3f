/*
 * Puts a picture into a PDF of one page, runs compactPictures on it and reads back its entries and
 * contents. The painter answers with a text that names its input and the width wanted, so a test
 * sees whether and how it was called.
 */
import { deflateSync, inflateSync } from 'node:zlib';
import { PDFDocument, PDFRawStream } from '@cantoo/pdf-lib';
import { expect, it } from 'vitest';
import { compactPictures } from './compactPictures';
import type { PaintPhoto } from './photoPainter';

/** Tells in place of a JPEG file what it would be painted from. */
const paintPhoto: PaintPhoto = async ({ type, width }, size) => {
  if (width === BROKEN) throw new Error('It cannot be decoded');
  return Buffer.from(`${type}: ${width} to ${size.width}`);
};
/**
 * Read only once a test calls the painter. A picture of 450 or more is halved, so this one gets as
 * far as the painter and fails there.
 */
const BROKEN = 666;

/** What becomes of a picture on a page of one inch, for which 225 pixels in each direction are enough. */
async function compacted(size: number, contents: Uint8Array, filter = 'FlateDecode') {
  const document = await PDFDocument.create();
  document.addPage([72, 72]);
  const marks = { Subtype: 'Image', Width: size, Height: size, ColorSpace: 'Own', Filter: filter };
  document.context.register(document.context.stream(contents, marks));
  const compact = await PDFDocument.load(await compactPictures(await document.save(), paintPhoto));
  for (const [, object] of compact.context.enumerateIndirectObjects()) {
    if (!(object instanceof PDFRawStream)) continue;
    const text = object.dict.toString().replace(/\s+/g, ' ');
    if (text.includes('/Image')) return { marks: text, contents: object.contents };
  }
  throw new Error('The picture is gone');
}

/** Rows of blue above rows of white. */
function twoColours(size: number): Uint8Array {
  // Blue takes half the rows, an even number before each halving, so no mean mixes the two
  // colours: 1000 rows have 500, then 250, then 125.
  const half = (size * size) / 2;
  return deflateSync(Uint8Array.from({ length: half * 6 }, (_, at) => (at < half * 3 && at % 3 < 2 ? 0 : 255)));
}

// Halving stops before it would go below 225: 448 would come to 224 and stays, 452 gives 226, and
// 1000 gives 500, then 250.
it.each([
  { size: 448, left: 448 },
  { size: 452, left: 226 },
  { size: 1000, left: 250 },
])('leaves $left of $size pixels, a byte for each', async ({ size, left }) => {
  const { marks, contents } = await compacted(size, twoColours(size));
  expect(marks).toMatch(new RegExp(`/Width ${left} /Height ${left} `));
  expect(marks).toMatch(/Indexed \/Own 1 <(0000FFFFFFFF|FFFFFF0000FF)>/i);
  const pixels = inflateSync(contents);
  // The last pixel is white, and the first one like it lies halfway: at 25,538 of 51,076 for a
  // side of 226.
  expect([pixels.length, pixels.indexOf(pixels.at(-1) ?? 0)]).toEqual([left * left, (left * left) / 2]);
});

// Each stays for a reason of its own: 400 would halve to 200, the painter throws before anything
// is replaced, and one byte for each pixel isn't the three that readPicture expects.
it.each([
  { name: 'a small JPEG file', size: 400, contents: Buffer.from('not unpacked'), filter: 'DCTDecode' },
  { name: 'a broken one', size: BROKEN, contents: Buffer.from('broken'), filter: 'DCTDecode' },
  { name: 'shades of grey', size: 500, contents: deflateSync(new Uint8Array(500 * 500)), filter: 'FlateDecode' },
])('takes $name over as it is', async ({ size, contents, filter }) => {
  const compact = await compacted(size, contents, filter);
  expect(Buffer.from(compact.contents)).toEqual(contents);
  expect(compact.marks).toContain(`/Width ${size} /Height ${size} /ColorSpace /Own`);
});

/** Each row and each column in a shade of its own. */
const PHOTO = deflateSync(
  Uint8Array.from({ length: 300 * 300 * 3 }, (_, at) => (at % 3 === 0 ? (at / 3) % 300 : at / 900) * 0.8),
);

// The JPEG file reaches the painter unhalved, with the size to paint it at. The other is small
// enough to keep its size, but has too many colours for a table.
it.each([
  {
    name: 'a large JPEG file',
    size: 500,
    contents: Buffer.from(''),
    filter: 'DCTDecode',
    painted: 'image/jpeg: 500 to 250',
    space: 'DeviceRGB',
  },
  {
    name: 'any other',
    size: 300,
    contents: PHOTO,
    filter: 'FlateDecode',
    painted: 'application/octet-stream: 300 to 300',
    space: 'Own',
  },
])('has a photograph painted anew: $name', async ({ size, contents, filter, painted, space }) => {
  const compact = await compacted(size, contents, filter);
  expect(Buffer.from(compact.contents).toString()).toBe(painted);
  expect(compact.marks).toContain(`/ColorSpace /${space} /Filter /DCTDecode`);
});
