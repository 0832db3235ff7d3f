/*
 * Prints small reports in a real browser that browserPaths() finds and reads the PDF back: through
 * pdf-lib for pages and title, as raw text for the way a picture is stored. The pictures come from
 * a handler given for their scheme. The last test needs no browser and hands joinPdfs files made
 * on the spot.
 */
import { tmpdir } from 'node:os';
import { PDFDocument } from '@cantoo/pdf-lib';
import { expect, it } from 'vitest';
import { NEXT_PDF_PART } from '../../../../shared/trades/exports';
import { browserPaths } from '../browserPaths';
import { joinPdfs } from './joinPdfs';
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
  // The path reaches the handler still escaped: its %20 has not become a space.
  expect(asked).toEqual(['/a%20b.png']);
  expect((await PDFDocument.load(pdf)).getPage(0).getSize()).toEqual({ width: 360, height: 180 }); // points of 1/72 inch
  expect(Buffer.from(pdf).toString('latin1')).toMatch(/\/Subtype \/Image[^>]*\/Indexed/);
});

it('puts a photograph into the report as a JPEG file', async () => {
  const size = 64;
  const header = Buffer.alloc(54);
  header.write('BM');
  for (const [place, value] of [
    [10, 54],
    [14, 40],
    [18, size],
    [22, size],
    [26, 1 + 24 * 2 ** 16],
  ] as const) {
    // Each value is a little-endian field of 32 bits. The last one fills two fields of 16 bits: 1
    // plane in the lower half, 24 bits per pixel in the upper.
    header.writeUInt32LE(value, place);
  }
  // A row takes 64 * 3 = 192 bytes, a multiple of four, so it needs none of the padding that BMP
  // asks for.
  const pixels = Buffer.from({ length: size * size * 3 }).map((_, at) => [at / 48, (at % 192) * 1.3, 0][at % 3] ?? 0);
  const readShot = async () => ({ type: 'image/bmp', bytes: Buffer.concat([header, pixels]) });
  const pdf = await printPdf('<!doctype html><img src="kestrune-shot://shots/a.bmp">', {
    ...PRINTING,
    schemes: new Map([['kestrune-shot', readShot]]),
  });
  expect(Buffer.from(pdf).toString('latin1')).toMatch(/\/Subtype \/Image[^>]*\/DCTDecode[^>]*>>\s*stream\s*\xff\xd8/);
});

it('prints a long report in parts, which make one file', async () => {
  const html = `<!doctype html><title>Long</title><body><p>one</p>${NEXT_PDF_PART}<p>two</p>${NEXT_PDF_PART}<p>three</p>`;
  // Two windows share three parts, so they may finish out of order; each PDF is kept under its
  // part's number.
  const pdf = await PDFDocument.load(await printPdf(html, { ...PRINTING, schemes: new Map() }));
  expect([pdf.getPageCount(), pdf.getTitle()]).toEqual([3, 'Long']);
});

it('joins files whatever way the browser wrote them', async () => {
  // With object streams the page objects lie compressed inside others, without them in plain
  // sight. The widths tell the parts apart afterwards.
  const parts = [true, false, true].map(async (useObjectStreams, index) => {
    const part = await PDFDocument.create();
    part.setTitle(`Part ${index + 1}`);
    part.addPage([100 + index, 200]);
    return part.save({ useObjectStreams });
  });
  const joined = await PDFDocument.load(await joinPdfs(await Promise.all(parts)));
  expect(joined.getPages().map((page) => page.getWidth())).toEqual([100, 101, 102]);
  expect(joined.getTitle()).toBe('Part 1');
});
